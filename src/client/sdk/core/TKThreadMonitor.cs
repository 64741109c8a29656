namespace Snoutkin.Client;

/// <summary>Tells in the log when the main thread stands still. Only for whoever looks for such a fault.</summary>
public sealed class TKThreadMonitor
{
    private const int Step = 500, Steps = 3, PauseAfterStall = 5000;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<TKThreadMonitor>();

    private readonly Lock _gate = new();
    private CancellationTokenSource? _end;
    private volatile bool isAppFocused = true;

    public static TKThreadMonitor Instance => TKSingleton.GetInstance<TKThreadMonitor>();

    public bool isRunning => _end != null;

    public void StartWatchDog()
    {
        lock (_gate)
        {
            if (isRunning)
                return;
            Stage.FocusChanged += OnFocus;
            Stage.Quitting += StopWatchDog;
            var token = (_end = new CancellationTokenSource()).Token;
            AsyncUtils.RunAsync(() => Detect(token));
        }
    }

    public void StopWatchDog()
    {
        lock (_gate)
        {
            _end?.Cancel();
            _end = null;
            Stage.FocusChanged -= OnFocus;
            Stage.Quitting -= StopWatchDog;
        }
    }

    private void OnFocus(bool focused) => isAppFocused = focused;

    private async Task Detect(CancellationToken token)
    {
        s_logger.Info("Thread detector started");
        try
        {
            while (true)
            {
                // A program in the background may be slow.
                if (isAppFocused)
                    await Probe(token);
                else
                    await Awaiters.Seconds(1, token);
            }
        }
        finally
        {
            s_logger.Info("Thread detector stopped");
        }
    }

    private static async Task Probe(CancellationToken token)
    {
        var probe = new TaskCompletionSource();
        MainThread.Post(probe.SetResult);
        for (int i = 1; i <= Steps; i++)
        {
            await Awaiters.Milliseconds(Step, token);
            if (probe.Task.IsCompleted)
                return;
            s_logger.Debug($"the main thread is {i * Step} ms late ({probe.Task.Status})");
        }
        await Awaiters.Milliseconds(PauseAfterStall, token);
    }
}
