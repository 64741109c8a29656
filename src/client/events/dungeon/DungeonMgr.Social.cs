/*
 * Sends calls for help to friends or the clan, and fetches and claims the prizes. Answers are
 * written to dungeonData before an event tells of them, so that listeners read the new state.
 * GetInviteListData has to fill friendList before SendAssistReq can find any ticks in it. A
 * claimed prize passes through OnTaken, which brings the list and the red dot up to date.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Calls for help, and what a beaten boss has left.
public sealed partial class DungeonMgr
{
    private readonly Turn _claims = new();

    public IEnumerator GetInviteListData(Action? callback)
    {
        // Waits a frame, so the callback does not run before the caller has finished its own
        // set-up.
        yield return null;
        dungeonData.ParseInviteList(GameFriendMgr.Instance.GetFriendDataList());
        callback?.Invoke();
    }

    public IEnumerator SendAssistReq(Action? onSent = null)
    {
        var request = new Pb.UserMsgDungeonAssistReq { modEnum = Pb.UserMsgMod.UserMsgModDungeonAssist };
        // This method is no iterator: the ticks are read as soon as it is called, and later
        // changes do not reach the request.
        request.dstUID.AddRange((dungeonData.friendList ?? []).Where(static friend => friend.isSelect).Select(static friend => (long)friend.friendData.Uid));
        return HTTP.Take<Pb.UserMsgDungeonAssistRsp>(Pb.CMD.CMD_DUNGEON_ASSIST_REQ, request, _ =>
        {
            TopTip.Show(Language.GetText("UI.quietMessage.SendSucce"));
            onSent?.Invoke();
        }, refused: static _ => TopTip.Show(Language.GetText("DUNGEON.FRIEND.NOT.ENOUGH.LEVEL")));
    }

    /// <returns>False while the clan's room is closed.</returns>
    public bool SendDungeonHelp()
    {
        if (!MyChatMgr.Instance.IsJoinRoomSucc(MyChatMgr.RoomType.Union))
            return false;
        MyChatMgr.Instance.SendMessageRoom(MyChatMgr.RoomType.Union, Language.GetText("UnionGroup.extra.msg.dungeonhelp"), CreateDungeonHelpJson(), "");
        return true;
    }

    /// <summary>
    /// totalTime is a moment, not a span: at second 1000 with 600 left it is 1600, so it stays
    /// right however late the message is read. DungeonHelpExtra reads the last three keys by these
    /// names.
    /// </summary>
    public JObject CreateDungeonHelpJson() => new()
    {
        ["ExtraChatType"] = (int)ExtraChatType.DungeonHelp,
        ["dungeonId"] = dungeonData.dungeonKey,
        ["friendId"] = Global.UserData.Uid,
        ["totalTime"] = Utils.getTime(false) + dungeonData.LeftSeconds,
    };

    public IEnumerator DungeonXieZhuList() =>
        HTTP.Ask<Pb.UserMsgDungeonAssistListRsp>(Pb.CMD.CMD_DUNGEON_ASSIST_LIST_REQ, new Pb.UserMsgDungeonAssistListReq(), reply =>
        {
            // Runs for a lost answer too, so ParseXieZhuList has to accept null; the event then
            // carries 0.
            dungeonData.ParseXieZhuList(reply, dungeonCfg);
            EventCenter.Invoke(EventNames.DungeonXieZhuPop, reply != null ? 1 : 0);
        });

    public IEnumerator DungeonRewards() =>
        HTTP.Ask<Pb.UserMsgDungeonRewardListRsp>(Pb.CMD.CMD_DUNGEON_REWARD_LIST_REQ, new Pb.UserMsgDungeonRewardListReq(), reply =>
        {
            if (reply != null)
                dungeonData.ParseRewards(reply);
            // Null tells listeners of a lost answer; the prizes known before stay in place.
            EventCenter.Invoke(EventNames.DungeonReward, reply != null ? "" : null);
        });

    public IEnumerator GetRewardInfo(string dungeonKey, Action<Pb.DungeonRewardInfoRsp?> callback) =>
        HTTP.Ask(Pb.CMD.CMD_DUNGEON_REWARD_INFO_REQ, new Pb.DungeonRewardInfoReq { dungeonKey = dungeonKey }, callback);

    /// <summary>One prize after the other; each caller is answered.</summary>
    public IEnumerator GetReward(string dungeonKey, Action<Pb.CommonRewardData?>? callback) => _claims.Take(() =>
        HTTP.Ask<Pb.DungeonRewardRsp>(Pb.CMD.CMD_DUNGEON_REWARD_REQ, new Pb.DungeonRewardReq { dungeonKey = dungeonKey }, reply =>
        {
            if (reply != null)
                OnTaken(dungeonKey);
            // Called with null on failure, so that a waiting window can let the player try again.
            callback?.Invoke(reply?.rewards);
        }));

    private void OnTaken(string dungeonKey)
    {
        var waiting = dungeonData.jiangliListData;
        // A key that is not in the list gives -1 and removes nothing; of several equal keys only
        // the last entry goes.
        if (waiting.FindLastIndex(prize => prize.dungeonKey == dungeonKey) is >= 0 and var at)
            waiting.RemoveAt(at);
        EventCenter.Invoke(EventNames.DungeonReward, "");
        // The prize stood among the news, too.
        EventCenter.Invoke(EventNames.UpdateMessageCenterEvent, "1");
        // With two prizes waiting, the first claim ends here and the red dot stays; the second
        // puts it out.
        if (waiting.Count > 0)
            return;
        dungeonData.rewardRedDot = false;
        EventCenter.Invoke(EventNames.DungeonHongDian, 1);
    }

    public static IEnumerator Share()
    {
        yield return null;
        PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.Common, ShareOpenType.Auto, ShareWay.Dialogue));
    }
}
