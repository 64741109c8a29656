using System.Net.NetworkInformation;

namespace Snoutkin.Client;

public enum ReachabilityState { NotReachable, ViaCarrierDataNetwork, ViaLocalAreaNetwork }

/// <summary>
/// Knows whether the log server can be reached at all. The system tells of changes by itself, so frames only look at a field;
/// a server on this machine needs no network.
/// </summary>
public sealed class TKNetworkWatcher : IOnUpdateObserver
{
    private const int NETWORK_CHECK_INTERVAL_FRAMES = 60;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<TKNetworkWatcher>();

    private readonly Lock _gate = new();
    private TaskCompletionSource? _networkAvaliableDoneSource;
    private volatile ReachabilityState _state;
    private ReachabilityState _lastReachability;
    private bool _isInitialized;
    private int _count;

    public event Action<ReachabilityState>? ReachabilityChangeEvent;

    public static TKNetworkWatcher Instance => TKSingleton.GetInstance<TKNetworkWatcher>();

    public ReachabilityState internetReachability => _state;

    public void StartWatch(HublineContext context)
    {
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
        lock (_gate)
        {
            _networkAvaliableDoneSource?.SetResult();
            _networkAvaliableDoneSource = null;
        }
    }

    private void NotifyReachabilityChange()
    {
        s_logger.Debug(() => $"NotifyReachabilityChange -> {_lastReachability}");
        Log.GuardAll(ReachabilityChangeEvent, _lastReachability, nameof(TKNetworkWatcher));
    }

    /// <summary>Ends when there is a network. All who wait during one outage wait together.</summary>
    public Task WaitAvaliable(CancellationToken token)
    {
        lock (_gate)
            return _state != ReachabilityState.NotReachable || token.IsCancellationRequested
                ? Task.CompletedTask
                : (_networkAvaliableDoneSource ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task.WaitAsync(token);
    }
}
