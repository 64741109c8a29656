/*
 * Builds the web requests by which fruits are offered, answered, given and listed. The methods
 * return coroutines that the public methods of TradeSystemMgr choose for TradeSource.IndentMission
 * and run. The three that change something go through Submit, whose apply step closes the windows
 * with a tip and then tells IndentMissionMgr.
 */
using System.Collections;

namespace Snoutkin.Client;

// Fruits of the order board are traded by web forms.
public sealed partial class TradeSystemMgr
{
    /// <param name="apply">Takes an answer of success; the player has heard of any other.</param>
    private static IEnumerator Submit(string url, WebForm form, Action apply) => HTTP.Ask(url, form, reply =>
    {
        // A null reply skips apply, so windows stay open and no count changes.
        if (reply != null)
            apply();
    });

    private static GameFriendData FriendOf(int uid)
    {
        GameFriendMgr.Instance.GetFriendData(uid, out var friend);
        return friend;
    }

    /// <summary>
    /// Both ids go out twice, as id and srcParam and as expId and dstParam; the pairs must stay
    /// equal.
    /// </summary>
    private static IEnumerator RequestFruitTrade(int fuid, int selfPropId, int friendPropId) => Submit(URLs.TradeRequestExchange, new WebForm
    {
        { "fuid", fuid }, { "id", selfPropId }, { "expId", friendPropId }, { "modName", PropertyNames.IndentProp },
        { "srcParam", selfPropId }, { "dstParam", friendPropId },
    }, () =>
    {
        End("TradeSys.TopTip.requestExchange", WinID.UITradeFriendList, WinID.UITradePanel);
        IndentMissionMgr.Instance.OnRequestTradeSuccess(FriendOf(fuid), selfPropId, "IndentMissionTrade");
    });

    /// <summary>
    /// The message goes by NewMsgId, whereas the other sources answer by MsgId. Refuse and Cancel
    /// both give type 2 and differ only in state; both reach OnTradeChangeSucc as not accepted.
    /// </summary>
    private static IEnumerator AnswerFruitTrade(TradeInfo info, TradeOperateType answer) => Submit(URLs.TradeResponseExchange, new WebForm
    {
        { "fuid", info.friendData.Uid }, { "state", (int)answer }, { "modName", PropertyNames.IndentProp }, { "msgID", info.NewMsgId },
        { "type", answer == TradeOperateType.Agree ? 1 : 2 },
    }, () => OnTradeChangeSucc(info, answer == TradeOperateType.Agree));

    private static IEnumerator SendFruit(int fuid, int kind) => Submit(URLs.TradeRequestSend, new WebForm
    {
        { "modName", PropertyNames.IndentProp }, { "param", kind }, { "num", 1 }, { "fuid", fuid }, { "src", "" }, { "fysendMsgID", "" },
    }, () =>
    {
        OnSendHandle();
        IndentMissionMgr.Instance.OnRequestTradeSuccess(FriendOf(fuid), kind, "IndentMissionSend");
    });

    /// <summary>
    /// Wraps the JSON in UserMsgItem so that TradeMsgData can be built from it. MsgID is stored a
    /// second time as NewMsgId, because AnswerFruitTrade reads it there when the player opens the
    /// row and answers.
    /// </summary>
    private static IEnumerator RequestFruitMessageList(Action<List<TradeMsgData>> callback) => HTTP.Ask(URLs.TradeSystemMsg, null,
        reply => callback([.. JsonUtils.GetArray(reply, "list").Select(static json => new TradeMsgData(new UserMsgItem
        {
            MsgID = JsonUtils.GetLong(json, "MsgID"), ModName = JsonUtils.GetString(json, "ModName"), MsgType = (UserMsgType)JsonUtils.GetInt(json, "MsgType"),
            CreateTime = JsonUtils.GetLong(json, "CreateTime"), ValidTime = JsonUtils.GetLong(json, "ValidTime"),
            UID = JsonUtils.GetString(json, "UID"), FUID = JsonUtils.GetString(json, "FUID"),
            SrcParam = JsonUtils.GetString(json, "SrcParam"), DstParam = JsonUtils.GetString(json, "DstParam"), Status = (UserMsgStatus)JsonUtils.GetInt(json, "Status"),
        }) { NewMsgId = JsonUtils.GetLong(json, "MsgID") })]));
}
