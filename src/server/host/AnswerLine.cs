namespace Snoutkin.Server;

/// <summary>
/// Lets the answers to one player leave in the order in which they were made, each after its own delay.
/// Every answer carries totals, so an older one that overtakes would take coins away again. They take several connections:
/// a pause keeps them apart on the way.
/// </summary>
public sealed class AnswerLine(TimeProvider time)
{
    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(50);

    private readonly Lock _gate = new();
    private Task _last = Task.CompletedTask;

    public Task Next(TimeSpan delay)
    {
        lock (_gate)
        {
            if (delay <= TimeSpan.Zero && _last.IsCompleted)
                return Task.CompletedTask;
            return _last = After(_last, time.GetUtcNow() + delay);
        }
    }

    private async Task After(Task previous, DateTimeOffset due)
    {
        await previous;
        TimeSpan left = due - time.GetUtcNow();
        await Task.Delay(left > s_pause ? left : s_pause, time);
    }
}
