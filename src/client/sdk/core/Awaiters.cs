using System.Runtime.CompilerServices;

namespace Snoutkin.Client;

/// <summary>What the kit's work can await: another thread, or a pause by the clock that tests can turn.</summary>
public static class Awaiters
{
    private static readonly WaitForUpdate s_waitForUpdate = new();
    private static readonly WaitForBackgroundThread s_waitForBackgroundThread = new();

    /// <summary>Goes on in a later frame, on the main thread, wherever it was awaited.</summary>
    public static WaitForUpdate NextFrame => s_waitForUpdate;
    public static WaitForUpdate WaitForMainThread => s_waitForUpdate;

    public static WaitForBackgroundThread WaitForBackgroundThread => s_waitForBackgroundThread;

    public static Task Milliseconds(long count, CancellationToken token = default) =>
        Task.Delay(TimeSpan.FromMilliseconds(Math.Min(count, int.MaxValue)), Clock.Provider, token);

    public static Task Seconds(long count, CancellationToken token = default) => Milliseconds(count * 1000, token);
}

/// <summary>A routine that yields it goes on in the next frame.</summary>
public sealed class WaitForUpdate : Wait;

public sealed class WaitForBackgroundThread
{
    public ConfiguredTaskAwaitable.ConfiguredTaskAwaiter GetAwaiter() =>
        Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding).GetAwaiter();
}
