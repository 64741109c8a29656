using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// One wish to show rewards. The player's real amounts are kept here until the show is over, so that no counter runs ahead of it.
/// </summary>
public sealed class RewardDisplayInfo
{
    /// <summary>A session can end before the show does.</summary>
    private readonly UserData _player = Global.UserData;

    private Action? _completeCallback;
    private bool _isFinished, _isComplete;

    public RewardDisplayInfo() { }

    /// <summary>From the web's older replies: "reward" is what to show, "amount" what the player has then.</summary>
    public RewardDisplayInfo(JToken? json)
    {
        RewardData = new RewardData(JsonUtils.GetJson(json, "reward"));
        CacheRealValue(JsonUtils.GetJson(json, "amount"));
    }

    public RewardDisplayInfo(IEnumerable<Reward> rewards) : this(new RewardData(rewards)) { }

    public RewardDisplayInfo(RewardData? rewardData)
    {
        RewardData = rewardData ?? new RewardData();
        CacheRealValue();
    }

    public Dictionary<string, long> RealValueDict { get; } = [];
    public RewardData? RewardData { get; set; }

    /// <summary>A box to open even for a single thing.</summary>
    public bool IsForcePlyBoxAnimat { get; set; }

    /// <summary>The treasure box instead of the usual one.</summary>
    public bool IsPlaySpecialBox { get; set; }

    /// <summary>No window: everything flies to its counter at once.</summary>
    public bool IsForceCollectAnimat { get; set; }

    /// <summary>Page by page, without a tap of the player.</summary>
    public bool IsMultipleRewardAnimat { get; set; }
    public bool isFbReward { get; set; }

    /// <summary>The box says for which cards it is: those of <see cref="groupItemData"/>.</summary>
    public bool isGuardCardReward { get; set; }
    public GuardCardGroupData? groupItemData { get; set; }
    public string? titleStr { get; set; }
    public string assignedTitle { get; set; } = "";
    public Action? onShareCallback { get; private set; }

    /// <summary>Rewards that the client made itself know no total; they must not take away what the player has.</summary>
    private void CacheRealValue()
    {
        // Nobody owns lucky boxes: what is in them counts.
        foreach (var item in RewardData!.GetRewardItemList().SelectMany(static item => item.PropertyName == PropertyNames.LuckyBox ? item.InnerRewardList : [item]))
            if (item.Total != 0)
                Tell(PropertyUtils.GetPropertyName(item.PropertyName, item.SubKey), item.Total, item.Word);
    }

    public void CacheRealValue(JToken? amountJsonArr)
    {
        if (amountJsonArr is JArray amounts)
            foreach (var amount in amounts)
                Tell(JsonUtils.GetString(amount, "type"), JsonUtils.GetLong(amount, "num"), UserPropertyData.NextWord());
    }

    public RewardDisplayInfo SetIsPlaySpecialBox(bool isPlay)
    {
        IsPlaySpecialBox = isPlay;
        return this;
    }

    public RewardDisplayInfo SetCompleteCallback(Action? callback)
    {
        _completeCallback = callback;
        return this;
    }

    public RewardDisplayInfo SetShareCallback(Action? callback)
    {
        onShareCallback = callback;
        return this;
    }

    public Action? GetCompleteCallback() => _completeCallback;

    public RewardDisplayInfo Display()
    {
        RewardMgr.Instance.DisplayReward(this);
        return this;
    }

    public bool HasRewardToDisplay() => RewardData is { RewardCount: > 0 };

    public void Finish(float completeDelay = 0) => CoroutineProxy.Start(ItorFinish(completeDelay));

    /// <summary>Windows and effects may both end a show; the first counts.</summary>
    public IEnumerator ItorFinish(float completeDelay)
    {
        if (_isFinished)
            yield break;
        _isFinished = true;
        ResumeProperty();
        if (completeDelay > 0)
            yield return Yielders.GetWaitForSeconds(completeDelay);
        RewardMgr.Instance.OnDisplayComplete(this);
        _isComplete = true;
        var callback = _completeCallback;
        _completeCallback = null;
        callback?.Invoke();
    }

    public IEnumerator WaitForComplete()
    {
        while (!_isComplete)
            yield return null;
    }

    /// <summary>The total holds from now on, in the order of the answers; only the counter waits for the show.</summary>
    internal void Tell(string key, long total, long word) =>
        RealValueDict[key] = RealValueDict.GetValueOrDefault(key) + _player.GetUserPropertyData(key).Receive(total, word);

    public void ResumeProperty()
    {
        if (_player == Global.UserData)
            foreach (var (key, gain) in RealValueDict)
                _player.GetUserPropertyData(key).Arrive(gain);
        RealValueDict.Clear();
    }

    /// <summary>Gives everything without showing it.</summary>
    public void ModifyPropertyDirectly()
    {
        foreach (var item in RewardData?.GetRewardItemList().ToArray() ?? [])
            RewardDataStageEventHandler.Instance.OnRewardDisplayDone(item);
        Finish();
    }

    public List<RewardItemData> GetRewardsByType(string property) =>
        RewardData?.GetRewardItemList().FindAll(item => item.PropertyName == property) ?? [];

    public List<RewardItemData> GetRewardsGroupByType(string property) =>
        RewardData?.GetRewardItemList().FindAll(item => int.TryParse(item.PropertyName.Replace(property + "_", ""), out _)) ?? [];
}
