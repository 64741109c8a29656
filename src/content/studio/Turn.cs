using System.Diagnostics;

namespace Snoutkin.Content;

/// <summary>Lets one program after the other do what they would spoil for each other.</summary>
internal static class Turn
{
    private static readonly TimeSpan s_longest = TimeSpan.FromMinutes(15);

    /// <param name="wait">Called when somebody else has it.</param>
    /// <returns>To be disposed when the turn is over.</returns>
    public static IDisposable WaitFor(string file, Action? wait = null)
    {
        FileStream? mine = null;
        bool TryTake()
        {
            try
            {
                mine = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                // Somebody else holds it.
            }
            return mine != null;
        }
        if (TryTake())
            return mine!;
        wait?.Invoke();
        var waiting = Stopwatch.StartNew();
        while (!TryTake())
        {
            if (waiting.Elapsed > s_longest)
                throw new ContentException(file, 0, "another build has not ended for a quarter of an hour");
            Task.Delay(20).GetAwaiter().GetResult();
        }
        return mine!;
    }
}
