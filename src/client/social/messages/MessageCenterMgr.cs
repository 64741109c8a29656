/*
 * Keeps the message list and the two counts of rewards waiting to be collected, and announces
 * changes of them with MainMenuNewsMsgNumChange. On entering the main scene after a login it
 * fetches messages and mails and, if something is new, has the window opened. Full replies set the
 * counts anew, while single events and collected rewards move them by one in between. The message
 * list is one object, refilled in place and shared with whoever gets it through a callback.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The player's inbox: what has happened, what waits to be collected, and letters.</summary>
public sealed partial class MessageCenterMgr : MonoSingleton<MessageCenterMgr>
{
    private const int OpenPriority = 100;
    private const string SeenKey = "messageCenterSeen";

    /// <summary>
    /// Entry types that count as a reward to collect; RequestMsgCenterData sets _messageRewardCount
    /// from them.
    /// </summary>
    private static readonly string[] _rewardArr = ["101", "102", "103", "104", "655", "700", "10001", "800", "801", "707", "708"];
    /// <summary>
    /// Entry types that are dropped on arrival and so never reach the list.
    /// </summary>
    private static readonly string[] _ignoreMsgList = ["250", "400", "901", "902"];

    /// <summary>Stays the same object: the window takes out what is collected.</summary>
    private readonly List<JToken> list = [];
    /// <summary>
    /// True from the sending of a list request until its reply; later callers wait on it instead of
    /// sending their own.
    /// </summary>
    private bool isRequestList;
    private int _messageRewardCount, _mailRewardCount;

    /// <summary>1 from a login until the first look at the news.</summary>
    public int IsAmsg { get; set; }
    public int mailRewardCount => _mailRewardCount;
    public int rewardCount => _messageRewardCount + _mailRewardCount;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.UpdateMessageCenterEvent, OnUpdateMessageCenter),
        (EventNames.ConfigChangeEvent, OnConfigChangeEventHandle),
        (EventNames.NewMailEvent, OnNewMail),
    ];

    private void OnEnterMainScene(object? _)
    {
        if (IsAmsg != 1 || Global.IsNoviceGuide())
            return;
        // Reset before the requests, so that entering the scene again does not start a second
        // look.
        IsAmsg = 0;
        StartRoutine(LookForNews());
    }

    /// <summary>The window opens by itself only for somebody who has missed something.</summary>
    private IEnumerator LookForNews()
    {
        // Awaited, because HasNews reads the list and count it fills; the mails load alongside and
        // have no say in HasNews.
        yield return RequestMsgCenterData("1", null);
        StartRoutine(RequestMailList(null));
        if (!HasNews())
            yield break;
        FreeScreen.WhenCalm(OpenPriority, static () =>
            GameStateMgr.Instance.ContentEnabled && GameStateMgr.Instance.WheelButonEnabled && !RewardMgr.Instance.IsDisplayingReward,
            static () => JumpInfoHelper.Jump(JumpType.News, JumpFormType.None, true), isNews: true, WinID.MessageCenterPanel);
    }

    private bool HasNews()
    {
        // If the stored text is no number, seen becomes 0 and the entries count as new.
        _ = long.TryParse(UserPrefs.GetString(SeenKey), NumberStyles.Integer, CultureInfo.InvariantCulture, out long seen);
        // An entry carries its age, so now minus age is when it happened: at 1000, an age of 100
        // gives 900, which is news if the last look was at 800 but not at 950.
        return _messageRewardCount > 0 || list.Exists(entry => NewDays.LocalTimeStamp - JsonUtils.GetLong(entry, "time") > seen);
    }

    /// <summary>
    /// Uses the same clock as HasNews, and the invariant culture, so that it can be parsed back
    /// there.
    /// </summary>
    public void MarkAsSeen() => UserPrefs.SetString(SeenKey, NewDays.LocalTimeStamp.ToString(CultureInfo.InvariantCulture));

    private void OnUpdateMessageCenter(object? type) => GetMessageCenterData(type as string ?? "1", null);

    private void OnNewMail(object? _)
    {
        _mailRewardCount++;
        EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
    }

    public void ReceiveNewMessageHandler()
    {
        _messageRewardCount++;
        EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
    }

    /// <param name="type">"click" when the player wants to see it, else "1".</param>
    public void GetMessageCenterData(string type, Action<List<JToken>>? callback) => StartRoutine(RequestMsgCenterData(type, callback));

    /// <summary>Who asks while an answer is under way gets the same one. After a failure the list is the one of before.</summary>
    public IEnumerator RequestMsgCenterData(string type, Action<List<JToken>>? callback)
    {
        if (isRequestList)
        {
            yield return Wait.Until(() => !isRequestList);
            // The type this caller passed is not sent; it gets the list that the running request
            // brought, or the old one if that failed.
            callback?.Invoke(list);
            yield break;
        }
        isRequestList = true;
        yield return HTTP.Ask(URLs.MsgcenterGet, new WebForm { { "type", type } }, reply =>
        {
            // Cleared before the callback, so that a request made from there is sent and not left
            // waiting.
            isRequestList = false;
            if (reply != null)
            {
                list.Clear();
                list.AddRange(JsonUtils.GetArray(reply, "data").Where(static entry => !_ignoreMsgList.Contains(JsonUtils.GetString(entry, "type"))));
            }
            // Counted after a failure too, then from the old list; either way it replaces steps
            // made in between.
            _messageRewardCount = list.Count(static entry => _rewardArr.Contains(JsonUtils.GetString(entry, "type")));
            EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
            callback?.Invoke(list);
        }, isTold: false);
    }

    public IEnumerator RequestMsgCenterReward(int id, Action<JToken?>? callback) => RequestReward(URLs.MsgcenterGetReward, "id", id, callback);
    public IEnumerator RequestInviteReward(int puid, Action<JToken?>? callback) => RequestReward(URLs.UserInviteGetEachReward, "puid", puid, callback);

    private IEnumerator RequestReward(string url, string field, int value, Action<JToken?>? callback) =>
        HTTP.Ask(url, new WebForm { { field, value.ToString(CultureInfo.InvariantCulture) } }, (_, reply) =>
        {
            // Lowered before the callback runs, so that the caller already sees the new count.
            SubRewardCount(reply);
            callback?.Invoke(reply);
        }, isTold: false);

    public void SubRewardCount(JToken? reply)
    {
        // Only a return code of 0 means the reward was given; otherwise the count stays.
        if (JsonUtils.GetRequestRet(reply) != 0)
            return;
        _messageRewardCount--;
        EventCenter.Invoke(EventNames.MainMenuNewsMsgNumChange);
    }
}
