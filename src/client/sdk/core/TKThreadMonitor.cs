namespace Snoutkin.Client;

/// <summary>Tells in the log when the main thread stands still. Only for whoever looks for such a fault.</summary>
public sealed class TKThreadMonitor
{
    private const int Step = 500, Steps = 3, PauseAfterStall = 5000;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<TKThreadMonitor>();

    private readonly Lock _gate = new();
    private CancellationTokenSource? _running;
    private volatile bool isAppFocused = true;

    public static TKThreadMonitor Instance => TKSingleton.GetInstance<TKThreadMonitor>();

    public void StartWatchDog()
    {
        lock (_gate)
        {
            if (_running != null)
                return;
            Stage.FocusChanged += OnFocus;
            Stage.Quitting += StopWatchDog;
            var token = (_running = new CancellationTokenSource()).Token;
            AsyncUtils.RunAsync(() => Detect(token));
        }
    }

    public void StopWatchDog()
    {
        lock (_gate)
        {
            _running?.Cancel();
            _running = null;
            Stage.FocusChanged -= OnFocus;
            Stage.Quitting -= StopWatchDog;
        }
    }

    private void OnFocus(bool focused) => isAppFocused = focused;

    private async Task Detect(CancellationToken token)
    {
        while (true)
        {
            // A program in the background may be slow.
            if (!isAppFocused)
            {
                await Awaiters.Seconds(1, token);
                continue;
            }
            var probe = new TaskCompletionSource();
            MainThread.Post(probe.SetResult);
            for (int i = 1; i <= Steps; i++)
            {
                await Awaiters.Milliseconds(Step, token);
                if (probe.Task.IsCompleted)
                    break;
                s_logger.Debug($"the main thread is {i * Step} ms late");
            }
            if (!probe.Task.IsCompleted)
                await Awaiters.Milliseconds(PauseAfterStall, token);
        }
    }
}
