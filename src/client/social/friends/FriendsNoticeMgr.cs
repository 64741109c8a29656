/*
 * Asks the server at intervals for somebody to propose as a friend and opens FriendsNoticePanel
 * with the answer. Entering the main scene copies today's counts and, outside the novice guide,
 * starts Begin, which waits, fetches the table and starts the loop in DelayGetRecommendFriends.
 * The loop lasts while CanRecommend holds; once it has ended, only AskAgain starts it anew. The
 * panel raises the two counts, and one flag each keeps requests for proposals and refusals from
 * overlapping.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Somebody whom the server thinks the player would like.</summary>
public sealed class RecommendFriendData(JToken? json)
{
    public int RegDays { get; } = JsonUtils.GetInt(json, "regDays");
    public int CurOrbelle { get; } = JsonUtils.GetInt(json, "cur_orbelle");

    /// <summary>1 for a friend of a friend.</summary>
    public int Ffriend { get; } = JsonUtils.GetInt(json, "fFriend");
    /// <summary>
    /// The uid is set from fUid after the constructor has read the json.
    /// </summary>
    public PlayerBaseData BaseData { get; } = new(json) { Uid = JsonUtils.GetInt(json, "fUid") };
}

/// <summary>Now and then proposes a new friend, until the player has had enough for the day.</summary>
public sealed class FriendsNoticeMgr : MonoSingleton<FriendsNoticeMgr>
{
    private const float FirstDelay = 15, ShortestInterval = 60;
    private const int StopAsking = -32100, NobodyNow = -32101;

    private Routine? _delayRecommendCor;
    private bool _isToldToStop, isGetRecommendFriend, isRefuse;

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.EnterMainScene, OnEnterMainScene)];

    /// <summary>None before the table has come.</summary>
    public Pb.RecommendFriendConfig? RecommendConfig { get; private set; }
    public RecommendFriendData? RcdFriendData { get; private set; }

    /// <summary>Today's answers to proposals.</summary>
    public int RecommendCount { get; set; }
    public int RefuseCount { get; set; }

    /// <summary>Nobody is disturbed in a fight. What the server has stopped stays so.</summary>
    public bool isStopRecommend
    {
        get => field || _isToldToStop;
        set
        {
            field = value;
            // The loop may have ended while this was true, so it has to be started again.
            if (!value)
                AskAgain();
        }
    }

    /// <summary>
    /// Before the table is there the first comparison with null is false, so refuseCount is not
    /// read from null. With a recommendLimit of 3, a count of 3 ends the proposals.
    /// </summary>
    public bool CanRecommend() => RecommendCount < RecommendConfig?.recommendLimit && RefuseCount < RecommendConfig.refuseCount && !isStopRecommend;

    private void OnEnterMainScene(object? _)
    {
        (RecommendCount, RefuseCount) = (Global.UserData.RecommendCount, Global.UserData.RefuseCount);
        if (!Global.IsNoviceGuide())
            StartRoutine(Begin());
    }

    private IEnumerator Begin()
    {
        yield return Yielders.GetWaitForSeconds(FirstDelay);
        yield return ConfigCenterMgr.Instance.RequestConfig<Pb.RecommendFriendConfigAry>(ConfigKeys.RecommendFriendConfig, table =>
        {
            RecommendConfig = table.ary.FirstOrDefault();
            AskAgain();
        });
    }

    private void AskAgain()
    {
        // True for no routine and for a finished one; a loop still running is left alone, so that
        // two do not ask side by side.
        if (_delayRecommendCor is not { IsDone: false })
            _delayRecommendCor = StartRoutine(DelayGetRecommendFriends());
    }

    private IEnumerator DelayGetRecommendFriends()
    {
        while (CanRecommend())
        {
            // The wait comes before the question and is at least a minute: an interval of 20
            // becomes 60, one of 300 stays.
            yield return Yielders.GetWaitForSeconds(Math.Max(ShortestInterval, RecommendConfig!.recommendInterval));
            GetRecommendFriends(null);
        }
    }

    public void GetRecommendFriends(Action<RecommendFriendData?>? callback)
    {
        // A call during a stop or another request is dropped, and its callback does not run.
        if (!isStopRecommend && !isGetRecommendFriend)
            StartRoutine(GetRecommendFriendsRequest(callback));
    }

    private IEnumerator GetRecommendFriendsRequest(Action<RecommendFriendData?>? callback)
    {
        isGetRecommendFriend = true;
        try
        {
            yield return HTTP.Ask(URLs.GetRecommendFriend, null, (ret, reply) =>
            {
                if (ret == 0)
                    Propose(new RecommendFriendData(JsonUtils.GetJson(reply, "data")));
                else if (ret == StopAsking)
                    _isToldToStop = true;
                else if (ret == NobodyNow)
                    AskAgain();
                // Passes the last proposal known, even if this answer brought none; null if there
                // has been none.
                callback?.Invoke(RcdFriendData);
            }, isTold: false);
        }
        finally
        {
            // In finally, since a flag left standing after an error would block later requests.
            isGetRecommendFriend = false;
        }
    }

    /// <summary>Only at the wheel or the island, and with nothing over it: whoever is busy gets another proposal later.</summary>
    private void Propose(RecommendFriendData friend)
    {
        RcdFriendData = friend;
        if (!isStopRecommend && FreeScreen.IsFree)
            UIManager.Open(WinID.FriendsNoticePanel, friend);
    }

    public void RefuseRecommedFriend(int fuid, Action? callback)
    {
        if (!isRefuse)
            StartRoutine(RefuseRecommedFriendRequest(fuid, callback));
    }

    private IEnumerator RefuseRecommedFriendRequest(int fuid, Action? callback)
    {
        isRefuse = true;
        try
        {
            yield return HTTP.Ask(URLs.RefuseRecommendFriend, new WebForm { { "uid", Global.UserData.Uid }, { "fuid", fuid } }, reply =>
            {
                if (reply != null)
                    callback?.Invoke();
            });
        }
        finally
        {
            isRefuse = false;
        }
    }
}
