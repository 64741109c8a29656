namespace Snoutkin.Client;

public enum SceneSubsidyWay { None = 0, Advertising = 1, Share = 2 }

/// <summary>What one place offers, and how often it still may today.</summary>
public sealed class SceneSubsidyData
{
    private const int Unlimited = -1, MayShare = 2;

    /// <summary>How much sharing counts against a film, whose weight is <see cref="AdLevel"/>: the heavier way comes second.</summary>
    private const int ShareValue = 1;

    private bool _isAdEnable, _isShareEnable;
    private int _popCount, _rewardCount, _popLimit, _rewardLimit;
    private string _extraParam = "";

    public SceneSubsidyData(AdvertisingSceneInfo info) => Parse(info);

    public int SceneID { get; private set; }
    public string Name { get; private set; } = "";

    /// <summary>Above 0 the player is asked before the video begins.</summary>
    public int AdLevel { get; private set; }
    public RewardItemData? RewardItemData { get; private set; }

    /// <summary>The server has answered to the last offer.</summary>
    public bool IsOfferKnown { get; set; }

    /// <summary>Set by whoever offers it, sent with the request for the reward.</summary>
    public string rewardExtraParam { get; set; } = "";

    public int PopCount
    {
        get => _popCount;
        set
        {
            _popCount = value;
            OnInitData();
        }
    }

    public int RewardCount
    {
        get => _rewardCount;
        set
        {
            _rewardCount = value;
            OnInitData();
        }
    }

    public void Parse(AdvertisingSceneInfo info)
    {
        (SceneID, Name, AdLevel, _isAdEnable) = (info.SceneID, info.Name, info.AdLevel, info.CanWatch);
        (_popLimit, _rewardLimit, _popCount, _rewardCount) = (info.DailyPopLimit, info.DailyRewardLimit, info.DailyPopTimes, info.DailyRewardTimes);
        (_isShareEnable, _extraParam) = ((info.Auth & MayShare) != 0, info.Param);
        if (info.Rewards.Count > 0)
            RewardItemData = new RewardItemData(info.Rewards[0]);
        OnInitData();
    }

    public void OnInitData() => EventCenter.Invoke(EventNames.OnSceneSubsidyChanged, Name);

    public string GetExtraParam() => _extraParam;
    public bool IsAdValid() => _isAdEnable;
    public bool IsShareValid() => _isShareEnable && !Global.IsGuest;

    /// <summary>The ways to share here; without it there is one.</summary>
    public ShareViewConfigData? ShareViewConfigData { get; set; }

    public bool IsCanPopup()
    {
        if (!IsAdValid() && !IsShareValid())
            return false;
        return IsBelow(_popCount, _popLimit) && IsBelow(_rewardCount, _rewardLimit);
    }

    private static bool IsBelow(int count, int limit) => limit == Unlimited || count < limit;

    /// <summary>With both ways open they take turns.</summary>
    public SceneSubsidyWay GetSceneSubsidyWay() => (IsAdValid(), IsShareValid()) switch
    {
        (true, true) => _popCount % 2 == 1 == AdLevel > ShareValue ? SceneSubsidyWay.Share : SceneSubsidyWay.Advertising,
        (true, false) => SceneSubsidyWay.Advertising,
        (false, true) => SceneSubsidyWay.Share,
        _ => SceneSubsidyWay.None,
    };
}

/// <param name="Callback">Gets the place's offer, or none while there is none.</param>
/// <param name="WatcherGo">The watcher lives as long as this.</param>
public sealed record SceneSubsidyWatcher(string SceneName, Action<SceneSubsidyData?>? Callback, Node WatcherGo);
