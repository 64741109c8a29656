using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Knows at which step of the novice guide a player is, through restarts and logouts.</summary>
public sealed partial class NoviceGuideMgr : ObjectSingleton<NoviceGuideMgr>
{
    private int _uid;
    private int _step = 1;

    /// <summary>The opening comic is over.</summary>
    public bool IsCGComplete { get; set; }

    /// <summary>A step has been done in this session, so the scene stands as the steps need it.</summary>
    public bool isStart { get; private set; }

    /// <summary>The step repeats until it lets go itself.</summary>
    public bool isFreezeGuideStep { get; set; }

    /// <summary>The player comes back to an island that waits for its last building.</summary>
    public bool isIslandComplete { get; private set; }

    /// <summary>The first star has just been explained: the wheel names its energy instead of a time.</summary>
    public bool isStarGuide { get; set; }

    public bool IsLockGesture { get; set; }

    public bool IsFingerEnable() => !IsLockGesture;

    /// <summary>From 1 on. Moving on forgets what happened during the last step.</summary>
    public int GuideStep
    {
        get => _step;
        set
        {
            if (isFreezeGuideStep)
                return;
            (_step, isStart) = (value, true);
            SaveGuideProgress(false);
            GuideMgr.Instance.RemoveAllEvent();
        }
    }

    /// <summary>One player's guide is nothing to the next one who logs in here.</summary>
    private void BelongTo(int uid)
    {
        isStart = isFreezeGuideStep = IsLockGesture = IsCGComplete = false;
        if (uid == _uid)
            return;
        (_uid, _step) = (uid, 1);
        isIslandComplete = isStarGuide = false;
    }

    public JToken? GetCurrentStepData() => GetStepDataByIdx(_step);
    public JToken? GetStepDataByIdx(int idx) => GuideConfig.Instance.GetGuideInfos().ElementAtOrDefault(idx - 1);

    public bool GetStepGestureEnable() => JsonUtils.GetBool(GetCurrentStepData(), "isGesture");

    internal static JToken? ParametersOf(JToken? step) => JsonUtils.GetJson(step, "d");

    /// <summary>What the player begins the guide with.</summary>
    public void InitData()
    {
        var step = GetCurrentStepData();
        if (JsonUtils.GetString(step, "t") != "init")
            return;
        var start = ParametersOf(step);
        var player = Global.UserData;
        player.Money.Value = JsonUtils.GetInt(start, "money");
        player.Energy.Value = JsonUtils.GetInt(start, "tili");
        player.Star.Value = JsonUtils.GetInt(start, "star");
        player.IslandData.RefreshWithJsonData(JsonUtils.GetJson(start, "orbelle"));
        EventCenter.Invoke(EventNames.IslandDataUpdateEvent);
    }
}
