using System.Net.NetworkInformation;

namespace Snoutkin.Client;

public enum ReachabilityState { NotReachable, ViaCarrierDataNetwork, ViaLocalAreaNetwork }

public delegate void OnNetworkReachabilityChange(ReachabilityState reachability);

/// <summary>
/// Knows whether the log server can be reached at all. The system tells of changes by itself, so frames only look at a field;
/// a server on this machine needs no network.
/// </summary>
public sealed class TKNetworkWatcher : IOnUpdateObserver
{
    private const int NETWORK_CHECK_INTERVAL_FRAMES = 60;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<TKNetworkWatcher>();

    private readonly Queue<TaskCompletionSource<bool>> NetworkAvaliableDoneSources = [];
    private volatile ReachabilityState _state;
    private ReachabilityState _lastReachability;
    private bool _isInitialized;
    private int _count;

    public event OnNetworkReachabilityChange? ReachabilityChangeEvent;

    public static TKNetworkWatcher Instance => TKSingleton.GetInstance<TKNetworkWatcher>();

    public ReachabilityState internetReachability => _state;
    public bool IsNetworkAvaliable => _state != ReachabilityState.NotReachable;

    public void StartWatch(HublineContext context)
    {
        s_logger.Info("start watch");
        context.lifecycleObserver.ScheduleUpdate(this);
        AsyncUtils.RunAsync(async () =>
        {
            await context.IsSetUp;
            Look();
            if (!IsServerHere)
                NetworkChange.NetworkAddressChanged += OnAddressChanged;
        });
    }

    public void StopWatch(HublineContext context)
    {
        s_logger.Info("stop watch");
        context.lifecycleObserver.UnscheduleUpdate(this);
        if (!IsServerHere)
            NetworkChange.NetworkAddressChanged -= OnAddressChanged;
    }

    private static bool IsServerHere => Uri.TryCreate(HublineCoreConfig.CGI_ROOT, UriKind.Absolute, out var server) && HublineCoreConfig.IsThisMachine(server);

    private void OnAddressChanged(object? sender, EventArgs args) => Look();

    private void Look() =>
        _state = IsServerHere || NetworkInterface.GetIsNetworkAvailable() ? ReachabilityState.ViaLocalAreaNetwork : ReachabilityState.NotReachable;

    public void OnUpdate()
    {
        _count = (_count + 1) % NETWORK_CHECK_INTERVAL_FRAMES;
        if (_count != 0)
            return;
        var state = _state;
        bool isChange = _isInitialized && state != _lastReachability;
        (_lastReachability, _isInitialized) = (state, true);
        if (isChange)
            NotifyReachabilityChange();
        if (state == ReachabilityState.NotReachable)
            return;
        lock (NetworkAvaliableDoneSources)
            while (NetworkAvaliableDoneSources.TryDequeue(out var source))
                source.SetResult(true);
    }

    private void NotifyReachabilityChange()
    {
        s_logger.Debug(() => $"NotifyReachabilityChange -> {_lastReachability}");
        foreach (var listener in Delegate.EnumerateInvocationList(ReachabilityChangeEvent))
            Log.Guard(() => listener(_lastReachability), nameof(TKNetworkWatcher));
    }

    /// <summary>Ends when there is a network. All who wait during one outage wait together.</summary>
    public Task WaitAvaliable(CancellationToken token)
    {
        if (IsNetworkAvaliable || token.IsCancellationRequested)
            return Task.CompletedTask;
        lock (NetworkAvaliableDoneSources)
        {
            if (!NetworkAvaliableDoneSources.TryPeek(out var source))
                NetworkAvaliableDoneSources.Enqueue(source = new(TaskCreationOptions.RunContinuationsAsynchronously));
            return source.Task.WaitAsync(token);
        }
    }
}
