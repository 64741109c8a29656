/*
 * A pushed message that a friend has sent energy puts a mark of 1 on the menu's energy item, and
 * opening the friends panel from the menu brings it back to 0. The notice is cleared first, so
 * both counts start from a known 0.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client.Tests;

public sealed class WaitingMarksTests
{
    [Fact]
    public void AFriendsGiftIsMarkedInTheMenuUntilItIsLookedAt()
    {
        using var game = GameRun.LoggedIn();
        game.Seconds(3);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.FriendEntrance)!.SetNoticeStatus(false);
        Assert.Equal(0, MenuItems.NoticeOf(nameof(MenuType.Energy)));

        EventCenter.Invoke(EventNames.OnServerPushMessage, JObject.Parse("""{"msgType":"FriendSendEnergy"}"""));
        Assert.Equal(1, MenuItems.NoticeOf(nameof(MenuType.Energy)));

        game.Tap("MenuButton");
        game.Seconds(1);
        game.Tap("Friends");
        game.Until("the friends are there", () => game.Sees("UIFriendPanel"));
        Assert.Equal(0, MenuItems.NoticeOf(nameof(MenuType.Energy)));
    }
}
