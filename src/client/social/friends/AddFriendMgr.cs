/*
 * Keeps the list of requests and recommended players, and sends the player's friend requests,
 * answers and deletions to the server. Its methods return coroutines that the caller has to start;
 * results come through callbacks, and other windows learn of them through events. LoadData fills
 * the list, GetItemDataList sorts and hands out that same list, and an answer takes a row out of
 * it. NewRequests is counted apart from the list: pushes raise it and successful answers lower it.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Asks others to be friends, answers those who ask, and ends friendships.</summary>
public sealed class AddFriendMgr : ObjectSingleton<AddFriendMgr>
{
    private const string FriendEntrance = "friend";
    private const string SearchSource = "search";
    /// <summary>
    /// Put into the result texts as their argument; no limit is checked here.
    /// </summary>
    private const int MostFriends = 200;

    /// <summary>Which text each result of a request has.</summary>
    private static readonly Dictionary<int, int> s_resultTips = new() { [1] = 0, [0] = 1, [-6] = 2, [-7] = 3, [-8] = 4, [-5] = 5, [-9] = 6, [-10] = 7 };

    private List<AddFriendItemData> _itemDataList = [];
    /// <summary>
    /// Shared by all callers of SendAddFriendRequest, so one request runs at a time, whoever it is
    /// for.
    /// </summary>
    private bool isSendAddFriend;

    /// <summary>How many have asked since the friends were last looked at.</summary>
    public int NewRequests
    {
        get;
        set
        {
            // Requests that came with LoadData were never counted, so answering them could
            // otherwise take the number below 0.
            field = Math.Max(0, value);
            Entrance?.RefreshNoticeStatus();
        }
    }

    private static ActivityData? Entrance => ActivityCenterMgr.Instance.GetActivityData(FriendEntrance);

    /// <summary>
    /// Makes a new list instead of clearing the old one, so whoever still holds that one keeps its
    /// rows.
    /// </summary>
    public void InitMgr() => (_itemDataList, NewRequests) = ([], 0);

    public IEnumerator LoadData()
    {
        // Runs at the call itself, not when the coroutine starts, since this method has no yield.
        // A window that holds the list sees it empty until the reply is in.
        _itemDataList.Clear();
        return HTTP.Ask(URLs.UserfriendRecommend, null, reply =>
        {
            var data = JsonUtils.GetJson(reply, "data");
            // Requests get their relation set here; recommended players keep the one from the
            // reply.
            _itemDataList.AddRange(JsonUtils.GetArray(data, "req").Select(static row => new AddFriendItemData(row) { RlType = AddFriendItemData.RelationType.Request }));
            _itemDataList.AddRange(JsonUtils.GetArray(data, "recommend").Select(static row => new AddFriendItemData(row)));
        });
    }

    /// <summary>The list itself: those not asked yet come first, members before others.</summary>
    public List<AddFriendItemData> GetItemDataList()
    {
        // False sorts before true, so those not asked lead; the second comparison is turned round
        // to put VIPs first. List.Sort is not stable, so equal rows may change places between
        // calls.
        _itemDataList.Sort(static (a, b) => a.HasSendReq != b.HasSendReq
            ? a.HasSendReq.CompareTo(b.HasSendReq)
            : b.PlayerData.IsVip.CompareTo(a.PlayerData.IsVip));
        return _itemDataList;
    }

    /// <summary>The callback gets nothing when nobody has that number.</summary>
    public IEnumerator SearchPlayer(string fuid, Action<AddFriendItemData?> callback) => HTTP.Ask(URLs.UserfriendInfo, new WebForm { { "fuid", fuid } }, reply =>
    {
        var data = JsonUtils.GetJson(reply, "data");
        // A reply without a uid means that nobody was found.
        callback(JsonUtils.GetString(data, "uid").Length > 0 ? new AddFriendItemData(data) : null);
    }, isTold: false);

    /// <summary>False at once while another request is on its way.</summary>
    public IEnumerator SendAddFriendRequest(int fuid, Action<bool>? callback, bool handleResultTips)
    {
        // As an iterator, the method does nothing until it is started, so the flag is tested and
        // set then and not at the call.
        if (isSendAddFriend)
        {
            callback?.Invoke(false);
            yield break;
        }
        isSendAddFriend = true;
        try
        {
            // The source is sent and also goes into the sign, so both must use the same constant.
            yield return HTTP.Ask(URLs.UserFriendRelationAdd, new WebForm
            {
                { "fuid", fuid }, { "src", SearchSource }, { "sign", GetSign(fuid, SearchSource) },
                { "src_channel", "" }, { "src_platform", "" }, { "addType", "" },
            }, (ret, _) =>
            {
                callback?.Invoke(ret == 0);
                if (handleResultTips)
                    ShowAddFriendResultTopTip(ret);
            }, isTold: false);
        }
        finally
        {
            // Runs when the wait is over and also when building the request throws; a flag left on
            // would turn down all later requests.
            isSendAddFriend = false;
        }
    }

    /// <summary>Shows the server that the request comes from this client.</summary>
    public static string GetSign(int fuid, string source) =>
        FriendSign.Of(Global.UserData.Uid, fuid, source, DeploymentKeys.Current.AddFriendSecret);

    /// <summary>
    /// The dictionary turns a code into a place in the texts: -6 takes the third one, tips[2]. A
    /// code without an entry, or a place beyond the array, shows the text for a bad network.
    /// </summary>
    public static void ShowAddFriendResultTopTip(int retCode)
    {
        string[] tips = Language.GetArray("Friend.AddFriend.SendAddReqCodeTip");
        string text = s_resultTips.TryGetValue(retCode, out int index) && index < tips.Length
            ? StringUtils.Format(tips[index], MostFriends)
            : Language.GetText("Common.BadNetwork");
        TopTip.Show(text);
    }

    public IEnumerator AcceptFriendApply(int fuid, Action<bool>? callback) => Answer(URLs.UserFriendRelationAgree, fuid, callback, static reply =>
    {
        EventCenter.Invoke(EventNames.NewFriendAdd, new PlayerBaseData(JsonUtils.GetJson(reply, "data")));
        EventCenter.Invoke(EventNames.DownloadFriendIslandEvent);
    });

    public IEnumerator IgnoreFriendApply(int fuid, Action<bool>? callback) =>
        Answer(URLs.UserFriendRelationReject, fuid, callback, static _ => EventCenter.Invoke(EventNames.RejectFriendRequest));

    /// <summary>An answered request leaves the list, whatever the server makes of it.</summary>
    private IEnumerator Answer(string url, int fuid, Action<bool>? callback, Action<JToken?> onSuccess) => HTTP.Ask(url, new WebForm { { "fuid", fuid } }, reply =>
    {
        // The popup can answer somebody who is not in the list; then the index is -1 and nothing
        // is removed.
        int at = _itemDataList.FindLastIndex(item => item.PlayerData.Uid == fuid);
        if (at >= 0)
            _itemDataList.RemoveAt(at);
        // No reply means failure: the row is gone, but the count stays and no event is raised.
        if (reply != null)
        {
            onSuccess(reply);
            NewRequests--;
        }
        // Comes last, so the callback finds the list and the count already changed.
        callback?.Invoke(reply != null);
    }, isTold: false);

    public IEnumerator SendDelFriendRequest(int fuid, Action<bool>? callback) => HTTP.Ask(URLs.UserFriendRelationDel, new WebForm { { "fuid", fuid } }, reply =>
    {
        // Told before GameFriendMgr drops the friend, so the callback cannot count on the friend
        // being gone.
        callback?.Invoke(reply != null);
        if (reply == null)
            return;
        GameFriendMgr.Instance.OnDelFriend(fuid);
        TopTip.Show(Language.GetText("Friend.DeleteSuccessTip"));
    }, isTold: false);

    /// <summary>
    /// Handles what the server pushes about friendships; other actions are ignored. A new request
    /// raises the count but is not put in the list, which waits for LoadData.
    /// </summary>
    public void OnReceiveAddFriendMsg(JToken push)
    {
        switch (JsonUtils.GetString(push, "action"))
        {
            case "add":
                NewRequests++;
                // The popup depends on the config value; the count goes up either way.
                if (IsOn(GameGeneralMiniLogicMgr.Instance.GetClientGeneralConfigByKey("showAddFriendRequest")))
                    UIManager.Open(WinID.AddFriendRequestPopup, new PlayerBaseData(push));
                break;
            case "agree":
                TopTip.Show(StringUtils.FormatLanguage("Friend.ReceiveMsg.AgreeTip", JsonUtils.GetString(push, "name")));
                EventCenter.Invoke(EventNames.RefreshGameFriend);
                EventCenter.Invoke(EventNames.DownloadFriendIslandEvent);
                break;
            case "del":
                GameFriendMgr.Instance.OnDelFriend(JsonUtils.GetInt(push, "uid"));
                break;
        }
    }

    /// <summary>
    /// Text that is not a whole number counts as off, as does any number but 1.
    /// </summary>
    private static bool IsOn(string value) => int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) && number == 1;
}
