namespace Snoutkin.Client;

/// <summary>Work of the kit beside the main thread, and its ways there and back.</summary>
public static class AsyncUtils
{
    private static int s_mainThreadContext;
    private static AsyncUtilsUpdateProxy? s_updateProxy;

    /// <summary>Whoever calls is on the main thread.</summary>
    public static void Install()
    {
        s_mainThreadContext = Environment.CurrentManagedThreadId;
        if (!s_updateProxy.IsAlive())
            s_updateProxy = new Node("AsyncUtilUpdateProxyHolder", Stage.Root).Add<AsyncUtilsUpdateProxy>();
    }

    public static bool IsInMainThread => Environment.CurrentManagedThreadId == s_mainThreadContext;

    /// <summary>At once on the main thread, else with the next frame.</summary>
    public static void RunOnMainThread(Action action)
    {
        if (IsInMainThread)
            action();
        else
            MainThread.Post(action);
    }

    /// <summary>Starts work on another thread. A failure is logged, nobody has to wait for it.</summary>
    public static Task RunAsync(Func<Task> work, CancellationToken token = default) => Observe(Task.Run(work, token));
    public static Task RunAsync(Action work, CancellationToken token = default) => Observe(Task.Run(work, token));

    private static Task Observe(Task task)
    {
        task.CaptureErrors();
        return task;
    }

    /// <summary>Work on another thread does one step on the main thread, and goes on beside it.</summary>
    public static Task BgThreadRunOnMainThreadTemporarily(Action action) => BgThreadRunOnMainThreadTemporarily(() =>
    {
        action();
        return Task.FromResult(true);
    });

    public static async Task<T> BgThreadRunOnMainThreadTemporarily<T>(Func<Task<T>> function)
    {
        await Awaiters.NextFrame;
        T result = await function();
        await Awaiters.WaitForBackgroundThread;
        return result;
    }

    public static Task RunOnMainThreadFromBackgroundAsync(Func<Task> function) => BgThreadRunOnMainThreadTemporarily(async () =>
    {
        await function();
        return true;
    });

    /// <summary>Runs a routine for code that awaits it.</summary>
    internal static void RunOnMainScheduler(System.Collections.IEnumerator steps) => RunOnMainThread(() => s_updateProxy?.StartRoutine(steps));
}

/// <summary>Carries the routines that somebody awaits.</summary>
public sealed class AsyncUtilsUpdateProxy : Component;
