/*
 * Requests the next island, stores the answer and later pays out its reward.
 * RequestUserOrbelleNext decides from the reply whether the player has moved on, and TakeNewIsland
 * then updates the user data and keeps the reward in _islandReward. The reward waits there until
 * IslandMgr.NewIslandAppear calls GetIslandRewardHandler, which shows it and finishes with
 * AcrossIslandComplete. Until that last step IsAcrossIsland stays set, and it holds back
 * CheckIsComplete and CollectBuildScore.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Asks the server for the next island and hands out what the player gets there.</summary>
public sealed class OpenNewIslandMgr : MonoSingleton<OpenNewIslandMgr>
{
    private const int LastTrackedIsland = 5, FirstStep = 2;
    private const string TargetPath = "target/info";

    /// <summary>The ceremony's window while it is open.</summary>
    public OpenNextIslandPanel? openNextIslandPanel;

    private bool _isInRequestNext, _isOpenIslandSucc;
    private List<RewardItemData> _islandReward = [];

    public IEnumerator OpenNextIsland(Action<bool>? callback) => RequestUserOrbelleNext("", callback);

    /// <summary>One request at a time: who asks meanwhile hears the same result.</summary>
    public IEnumerator RequestUserOrbelleNext(string build, Action<bool>? callback)
    {
        // A second caller sends nothing, so its build argument is not used; it waits for the flag
        // to fall and reads the shared result.
        if (_isInRequestNext)
        {
            yield return Wait.While(() => _isInRequestNext);
            callback?.Invoke(_isOpenIslandSucc);
            yield break;
        }
        (_isInRequestNext, _isOpenIslandSucc) = (true, false);
        yield return HTTP.Ask("userorbelle/next", new WebForm { { "build", build }, { "time", NewDays.LocalTimeStamp } }, reply =>
        {
            _isInRequestNext = false;
            var data = JsonUtils.GetJson(reply, "data");
            var record = JsonUtils.GetJson(data, "orbelle");
            // The island number decides, not the mere arrival of a reply: on island 4 an answer of
            // 5 is a success and another 4 is not. It has to be compared before TakeNewIsland puts
            // the new data in place.
            _isOpenIslandSucc = JsonUtils.GetInt(record, "cur_orbelle") > Global.UserData.IslandData.IslandId;
            if (_isOpenIslandSucc)
                TakeNewIsland(data!);
            // Somebody has damaged a part of the old one meanwhile.
            else if (record != null && Global.UserData.IslandData.RefreshWithJsonData(record))
                EventCenter.Invoke(EventNames.IslandDataUpdateEvent);
            callback?.Invoke(_isOpenIslandSucc);
        }, isTold: false);
    }

    private void TakeNewIsland(JToken data)
    {
        // The answer itself is changed here, so this must come before UpdateNextOrbelleData reads
        // it.
        if (HTTP.whiteStringList.Contains(TargetPath) && JsonUtils.GetJson(data, "zhuanpan") is JObject wheel)
            wheel["stealTarget"] = CurrentTarget();
        Global.UserData.UpdateNextOrbelleData(data);
        if (Global.UserData.IslandData.IslandId <= LastTrackedIsland)
            GameTrackerMgr.Instance.TrackIslandUpgrade(Global.UserData.IslandData.IslandId);
        // Read at once: its totals take their place in the order in which answers come.
        _islandReward = PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(JsonUtils.GetJson(data, "reward"), "newReward"));
        // Sent last, so that listeners find both the new island data and the parsed reward.
        EventCenter.Invoke(EventNames.OpenNextOrbelleEvent);
    }

    /// <summary>The cash king stays the one that the player has before him.</summary>
    private static JObject? CurrentTarget() => Global.UserData.WheelInfoData.CashkingData is not { } king ? null : new JObject
    {
        ["uid"] = king.Uid, ["name"] = king.Name, ["fbpic"] = king.HeadUrl, ["isvip1"] = king.IsVip ? 1 : 0, ["isSvip"] = king.IsSVIP,
        ["picFrameId"] = king.PicFrameId, ["money"] = king.Money, ["cur_pic"] = king.HeadDefaultId,
    };

    public void AddOrbelleLike(int orbelleId, Action<bool>? callback = null)
    {
        Debug.Log("AddOrbelleLike");
        StartRoutine(RequestUserOrbelleLike(orbelleId, callback));
    }

    /// <summary>
    /// Success means only that a reply came; its content is not looked at.
    /// </summary>
    public IEnumerator RequestUserOrbelleLike(int orbelleId, Action<bool>? callback) =>
        HTTP.Ask("userorbelle/like", new WebForm { { "id", orbelleId } }, reply => callback?.Invoke(reply != null), isTold: false);

    /// <summary>
    /// Without a living panel an empty routine is returned, so NewIslandAppear goes straight on to
    /// its next step.
    /// </summary>
    public IEnumerator ShowWelcomeTextAnimator() =>
        openNextIslandPanel.IsAlive() ? openNextIslandPanel.ShowWelcommeTextAnimator() : Enumerable.Empty<object>().GetEnumerator();

    public IEnumerator GetIslandRewardHandler()
    {
        var rewards = _islandReward;
        // The list is emptied before the display starts, so a second call during the wait can't
        // show the same reward again.
        _islandReward = [];
        if (rewards.Count > 0)
        {
            bool isShown = false;
            var display = new RewardDisplayInfo(new RewardData(rewards));
            display.SetCompleteCallback(() => isShown = true);
            display.Display();
            yield return Wait.Until(() => isShown);
        }
        // Also reached with no reward; otherwise the crossing would never end.
        AcrossIslandComplete();
    }

    public void AcrossIslandComplete()
    {
        IslandMgr.Instance.IsAcrossIsland = false;
        // True on arrival at island 2 only, after the first island has been finished.
        if (Global.UserData.IslandData.IslandId == FirstStep)
        {
            if (Global.IsNoviceGuide())
                GuideMgr.Instance.InvokeEvent(GuideEvent.GuideComplete);
            EventCenter.Invoke(EventNames.AutoSpinGuideEvent);
        }
        EventCenter.Invoke(EventNames.ModuleUnlockEvent);
        // A whole island is worth keeping.
        AccountOfferMgr.Instance.Offer("10");
    }
}
