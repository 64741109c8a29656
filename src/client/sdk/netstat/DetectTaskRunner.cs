/*
 * Works through network probes that AddDetectTasks puts into a list. RunTasks takes the first task
 * until none is left and gives it to RunTask, which tries its destinations in turn. A failed task
 * goes back to the end of the list and is given up after its fourth failed run; success and giving
 * up both go into the stored highest ID. The list is shared under its own lock, while the retry
 * counts belong to RunTasks alone.
 */
namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Tries out connections that the log server wants to know about, one after the other.</summary>
public sealed class DetectTaskRunner
{
    private const string MaxCompletedTaskIDKey = "Hubline.MaxCompletedTaskID";
    private const int MostRetries = 3, PauseMilliseconds = 1000;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<DetectTaskRunner>();

    private readonly List<NetworkDetectTaskConfig> s_detectTaskConfigs = [];
    private readonly Dictionary<int, int> s_taskRetryTimes = [];
    private bool s_isRunning;

    public static DetectTaskRunner Instance => TKSingleton.GetInstance<DetectTaskRunner>();

    /// <summary>The server need not send what lies behind this one.</summary>
    public static int GetMaxCompletedTaskID() => DevicePrefs.GetInt(MaxCompletedTaskIDKey);

    private static void UpdateMaxCompletedTaskID(int id)
    {
        // The mark only rises. With retries, task 7 can be done before task 5, and 5 must not pull
        // it back.
        if (id <= GetMaxCompletedTaskID())
            return;
        s_logger.Debug($"update max completed task id {id}");
        DevicePrefs.SetInt(MaxCompletedTaskIDKey, id);
    }

    public void AddDetectTasks(IEnumerable<NetworkDetectTaskConfig> tasks)
    {
        // One lock around search and insertion, so that two callers cannot both add the same ID. A
        // task that is running has left the list and is not compared.
        lock (s_detectTaskConfigs)
            foreach (var task in tasks)
                if (!s_detectTaskConfigs.Exists(known => known.ID == task.ID))
                {
                    s_logger.Debug(() => "Adding task to queue -> " + task);
                    s_detectTaskConfigs.Add(task);
                }
    }

    private NetworkDetectTaskConfig? TakeTask()
    {
        lock (s_detectTaskConfigs)
        {
            if (s_detectTaskConfigs.Count == 0)
                return null;
            var task = s_detectTaskConfigs[0];
            s_detectTaskConfigs.RemoveAt(0);
            return task;
        }
    }

    /// <summary>Until none is left. What fails comes again behind the others, a few times.</summary>
    public async Task RunTasks(CancellationToken token)
    {
        // The loop already running finds newly added tasks by itself, as it asks the list again
        // after each pause.
        if (s_isRunning)
            return;
        s_isRunning = true;
        s_logger.Info("Detect tasks started...");
        try
        {
            while (TakeTask() is { } task)
            {
                bool isSuccess = await RunTask(task, token);
                // A task that keeps failing counts 1, 2, 3 and is queued again each time; at 4 it
                // is above MostRetries and its ID is marked like that of a success.
                int failures = isSuccess ? 0 : s_taskRetryTimes[task.ID] = s_taskRetryTimes.GetValueOrDefault(task.ID) + 1;
                s_logger.Debug($"Task[{task.ID}] run {(isSuccess ? "success" : "fail")}");
                if (isSuccess || failures > MostRetries)
                {
                    UpdateMaxCompletedTaskID(task.ID);
                }
                else
                {
                    s_logger.Debug($"Task[{task.ID}] schedule retry ...{failures}");
                    AddDetectTasks([task]);
                }
                await Awaiters.Milliseconds(PauseMilliseconds, token);
            }
        }
        finally
        {
            // Also reached when a cancellation comes through RunTask; with the flag left up, no
            // later call would start.
            s_isRunning = false;
        }
    }

    /// <returns>How the last attempt went.</returns>
    private static async Task<bool> RunTask(NetworkDetectTaskConfig task, CancellationToken token)
    {
        bool isSuccess = false;
        try
        {
            var probe = new NetworkProbe(task);
            // The break leaves only the inner loop, so the next destination is tried even after a
            // success. If the first answers and the second fails at each attempt, the result is
            // false. With RetryTimes 0 nothing is tried and the task counts as failed.
            foreach (string destination in task.DstList.Split(','))
                for (int i = 0; i < task.RetryTimes; i++)
                {
                    isSuccess = await probe.Run(destination, token);
                    if (isSuccess)
                        break;
                    if (task.DetectInterval > 0)
                        await Awaiters.Milliseconds(task.DetectInterval, token);
                }
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // A destination that is none ends the task.
            s_logger.Error(e);
            return false;
        }
        return isSuccess;
    }
}
