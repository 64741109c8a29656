/*
 * Ties the friends' managers, windows, jump, pushes and entrance to the game through Register; the
 * handlers given here run later, when a jump or message arrives.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class FriendsFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<GameFriendMgr>(26);
        on.Manager<FreeEnergyMgr>(27);
        on.Manager<FriendsNoticeMgr>(63);
        on.Window(WinID.UIFriendPanel, "Friend/UI_FriendPanel");
        on.Windows("Friend", WinID.AddFriendRequestPopup);
        on.Windows("RecommendFriends", WinID.FriendsNoticePanel);
        on.Jump(JumpType.SendEnergy, JumpToFreeEnergy);
        on.Push(SocketMessageType.AddFriend, static json => AddFriendMgr.Instance.OnReceiveAddFriendMsg(json));
        // Only raises the mark; the gifts are not loaded here, and without an entrance nothing
        // happens.
        on.Push(SocketMessageType.ReceiveFreeEnergy, static _ => ActivityCenterMgr.Instance.GetActivityData(ActivityName.FriendEntrance)?.SetNoticeStatus(true));
        on.Event(ActivityName.FriendEntrance, ActivityData.Create<FriendEntranceData>);
    }

    private static IEnumerator JumpToFreeEnergy() => JumpInfoHelper.Open(WinID.UIFriendPanel);
}
