namespace Snoutkin.Client;

/// <summary>Tells an attribution service how players come to the game and how far they get.</summary>
public sealed class GameTrackerMgr : MonoSingleton<GameTrackerMgr>
{
    private const int NotRead = -1;

    private AdjustEventTracker? _adjustTracker;
    private int _cachedUserID = NotRead;

    /// <summary>None until the device's names have been read.</summary>
    public AdjustEventReportParams? AdjustParams { get; private set; }

    /// <summary>Who played last on this device before this run; 0 for nobody.</summary>
    public int CachedUserID
    {
        get
        {
            if (_cachedUserID == NotRead)
                _cachedUserID = Utils.GetLastLoginUIDFromCache();
            return _cachedUserID;
        }
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        _adjustTracker = new AdjustEventTracker();
        EventCenter.AddLastingListener(EventNames.StarChanged, OnStarChanged);
        EventCenter.AddLastingListener(EventNames.JoinClanEvent, OnJoinClanHandler);
    }

    protected override void OnDestroy()
    {
        EventCenter.RemoveListener(EventNames.StarChanged, OnStarChanged);
        EventCenter.RemoveListener(EventNames.JoinClanEvent, OnJoinClanHandler);
        base.OnDestroy();
    }

    public void ExtractAdjustDeviceIDs() => AdjustParams ??= AdjustEventTracker.ExtractDeviceIDs();

    public void TrackUserRegistration() => _adjustTracker?.CompleteRegistration();
    public void TrackUserLogin() => _adjustTracker?.Login();
    public void TrackStarAdd() => _adjustTracker?.AchieveLevel();
    public void TrackIslandUpgrade(int islandId) => _adjustTracker?.PassIsland(islandId);
    public void ReportEvent(string name, Dictionary<string, string>? eventParam = null) => _adjustTracker?.TrackEvent(name, eventParam);

    /// <summary>A step on the way into the game, which counts only on a device where nobody has played yet.</summary>
    public void TrackNewUserConversion(string step, Dictionary<string, string>? parameters = null)
    {
        if (CachedUserID < 1)
            ReportEvent(step, parameters);
    }

    private void OnStarChanged(object? _) => TrackStarAdd();
    private void OnJoinClanHandler(object? _) => ReportEvent(GameTrackerEventName.JoinedGroup);
}
