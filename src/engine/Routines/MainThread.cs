using System.Collections.Concurrent;

namespace Snoutkin.Engine;

/// <summary>Takes work from any thread and does it on the main thread at the start of the next frame, in order.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Waiting = new();

    /// <summary>Something happened that the next frame will hear of.</summary>
    public static bool HasWork => !Waiting.IsEmpty;

    public static void Post(Action action) => Waiting.Enqueue(action);

    internal static void RunAll()
    {
        for (int n = Waiting.Count; n > 0 && Waiting.TryDequeue(out var action); n--)
            Log.Guard(action, "main thread");
    }

    internal static void Reset() => Waiting.Clear();
}
