using System.Collections;

namespace Snoutkin.Client;

/// <summary>Asks the clan for something: first in its room, and once the words are there, the server is told.</summary>
internal static class ClanRequests
{
    private const float EchoLimit = 10;

    /// <summary>The clan's room is there; otherwise the player hears so, and it is entered again.</summary>
    public static bool CheckRoom()
    {
        if (MyChatMgr.Instance.IsJoinRoomSucc(MyChatMgr.RoomType.Union))
            return true;
        TopTip.Show(Language.GetText("Clan.Chat.JoinRoom.Failed", true), 2);
        MyChatMgr.Instance.CheckAndJoinRoom(MyChatMgr.RoomType.Union);
        return false;
    }

    /// <param name="callback">Gets the server's answer; none when the words or the answer did not come.</param>
    public static IEnumerator Ask(ClanDonateParam request, PropertyType property, Action<FamilyHelpRsp?> callback)
    {
        bool isSaid = false;
        void OnMessage(object? argument) => isSaid |= argument is NewMsgInfo { msg.extralInfo: UnionDonationExtraInfo info } && info.MsgId == request.msgId;
        EventCenter.AddListener(EventNames.ChatNewMsg, OnMessage);
        try
        {
            MyChatMgr.Instance.SendMessageRoom(MyChatMgr.RoomType.Union, Language.GetText("Chat.Tips.Upgrade", true), UnionDonationExtraInfo.CreateJson(request), "");
            double until = GameTime.Now + EchoLimit;
            yield return Wait.Until(() => isSaid || GameTime.Now > until);
        }
        finally
        {
            EventCenter.RemoveListener(EventNames.ChatNewMsg, OnMessage);
        }
        if (isSaid)
            yield return ClanDonateMgr.Instance.RequestAskProps(Global.UserData.FamilyId, request.msgId, request.createTime, request.moduleType, (int)property, request.subKey, callback);
        else
            callback(null);
    }
}
