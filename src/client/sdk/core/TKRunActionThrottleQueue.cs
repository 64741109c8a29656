using System.Collections.Concurrent;

namespace Snoutkin.Client;

/// <summary>Work for the main thread that may take only so much of each frame.</summary>
public sealed class TKRunActionThrottleQueue
{
    private readonly ConcurrentQueue<Action> actionQueue = new();

    public void Enqueue(Action action) => actionQueue.Enqueue(action);
    public void Clear() => actionQueue.Clear();

    /// <summary>Always does one, and then others while there is time.</summary>
    public void ExecuteTimeAtMost(int throttleRunningTimeMs = 5)
    {
        if (actionQueue.IsEmpty)
            return;
        long start = TKTimeUtils.GetUptime();
        while (actionQueue.TryDequeue(out var action))
        {
            Log.Guard(action, nameof(TKRunActionThrottleQueue));
            if (TKTimeUtils.GetUptime() - start > throttleRunningTimeMs)
                return;
        }
    }
}
