/*
 * Feeds the shared chat list from the clan's room in MyChatMgr: the overrides tell the base class
 * whether the room is joined, how many messages it holds and which row template each one takes.
 * Requests for help get a template of their own and are filled through UIChatDonateMsg, while
 * other messages go to the base. ClanChatRoomView calls RebuildContent once its data has come.
 */
namespace Snoutkin.Client;

/// <summary>The talk in the clan's room, with the requests for help among the words.</summary>
public sealed class ClanChatComponent : UIChatComponentBase
{
    /// <summary>
    /// Indexes of row templates; both templates must carry a UIChatDonateMsg, which Fill takes for
    /// granted.
    /// </summary>
    private const int OwnRequest = 5, OtherRequest = 6;

    protected override bool NeedWait4Rebuild => !MyChatMgr.IsChatLoginSucc || !MyChatMgr.Instance.IsJoinRoomSucc(_chatType);
    protected override int MsgCount => MyChatMgr.Instance.GetRoomChatCount(_chatType);
    protected override ChatMsg MsgAt(int index) => MyChatMgr.Instance.GetRoomMsg(_chatType, index);
    protected override bool NeedAddItem(NewMsgInfo info) => info.type == _chatType;

    protected override int GetItemPrefabIndex(ChatMsg message) =>
        message.extralInfo is UnionDonationExtraInfo ? message.IsOwn ? OwnRequest : OtherRequest : base.GetItemPrefabIndex(message);

    protected override void Fill(Node row, ChatMsg message)
    {
        if (message.extralInfo is not UnionDonationExtraInfo)
        {
            base.Fill(row, message);
            return;
        }
        var item = row.Get<UIChatDonateMsg>()!;
        item.SetUserInfo(message.IsOwn ? Global.UserData : message.SenderBaseData);
        item.SetExtraInfo(message);
    }

    public void RebuildContent() => SetChatTypeAndRebuildContent(MyChatMgr.RoomType.Union);
}
