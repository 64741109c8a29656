using System.Collections;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Snoutkin.Client;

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

    /// <summary>For work whose failure must not be survived.</summary>
    public static async void WrapErrors(this Task task) => await task;

    /// <summary>Lets a routine wait for a task, and fail like it.</summary>
    public static IEnumerator AsIEnumerator(this Task task)
    {
        while (!task.IsCompleted)
            yield return null;
        if (task.Exception is { } error)
            ExceptionDispatchInfo.Throw(error.InnerException ?? error);
    }

    /// <summary>The same; what comes last is the result.</summary>
    public static IEnumerator AsIEnumerator<T>(this Task<T> task)
    {
        yield return AsIEnumerator((Task)task);
        yield return task.GetAwaiter().GetResult();
    }

    /// <summary>Ends with the program, with its exit code.</summary>
    public static TaskAwaiter<int> GetAwaiter(this Process process) => ExitOf(process).GetAwaiter();

    private static async Task<int> ExitOf(Process process)
    {
        await process.WaitForExitAsync();
        return process.ExitCode;
    }
}
