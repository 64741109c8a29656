using System.Collections.Concurrent;

namespace Snoutkin.Client;

/// <summary>Work of the kit beside the main thread, and its ways back.</summary>
public static class AsyncUtils
{
    private static int s_mainThread;

    /// <summary>Whoever calls is on the main thread.</summary>
    public static void Install() => s_mainThread = Environment.CurrentManagedThreadId;

    public static bool IsInMainThread => Environment.CurrentManagedThreadId == s_mainThread;

    /// <summary>At once on the main thread, else with the next frame.</summary>
    public static void RunOnMainThread(Action action)
    {
        if (IsInMainThread)
            action();
        else
            MainThread.Post(action);
    }

    /// <summary>Starts work on another thread. A failure is logged, nobody has to wait for it.</summary>
    public static Task RunAsync(Func<Task> work)
    {
        var task = Task.Run(work);
        task.CaptureErrors();
        return task;
    }
}

public static class TaskExtensions
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger(nameof(Task));

    /// <summary>Logs how a task failed that nobody waits for. Nothing that counts running work should wait for this either.</summary>
    public static void CaptureErrors(this Task task) => _ = Capture(task);

    private static async Task Capture(Task task)
    {
        try
        {
            await task.ConfigureAwait(false);
        }
        catch (OperationCanceledException e)
        {
            s_logger.Debug(e);
        }
        catch (Exception e)
        {
            s_logger.Error(e);
        }
    }
}

/// <summary>Pauses of the kit's work, by the clock that tests can turn.</summary>
public static class Awaiters
{
    public static Task Milliseconds(long count, CancellationToken token = default) =>
        Task.Delay(TimeSpan.FromMilliseconds(Math.Min(count, int.MaxValue)), Clock.Provider, token);

    public static Task Seconds(long count, CancellationToken token = default) => Milliseconds(count * 1000, token);
}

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
