/*
 * Starts twelve events, opens their window from the wheel, and checks the strip of tabs and the
 * way back from an event. OnABusyDay prepares the same open window for both tests and hands over
 * the game, which the caller disposes of. TabsInOrder and IsWhole judge by the positions on the
 * screen, so the tests see the order and the clipping that a player would see.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The strip of the events' window, when much is going on.</summary>
public sealed class EventStripTests
{
    private const string Strip = "UIActivityCenterPanel/Panel/Content/Tabs/";
    private const int Day = 86400;

    private static readonly string[] Running =
    [
        WishTree.Id, MagicTree.Id, LuckyPool.Id, OrderBoard.Id, SnoutAdventure.Id, Puzzle.Id, Party.Id,
        Dungeon.Id, ActivityName.CoinMiner, Recharge.Id, Seasons.Id, WheelEvent.Id,
    ];

    private static GameRun OnABusyDay()
    {
        var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 12;
            // Remaining times differ in length: 2520 seconds are 42 minutes, 3 * 3600 + 60 are
            // three hours and a minute, and the others have a whole day.
            foreach (string id in Running)
                Events.Start(player, id, id == Puzzle.Id ? 2520 : id == Party.Id ? 3 * 3600 + 60 : Day);
        });
        game.Until("the events are known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.LuckPool) != null);
        game.Seconds(2);
        game.Tap("activity/Panel/Button");
        game.Until("the window is open", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        game.Seconds(1);
        return game;
    }

    /// <summary>
    /// Sorted from left to right, and at the same X by the greater Y first, so the order of the
    /// nodes in the tree does not matter.
    /// </summary>
    private static List<UIActivityCenterTabButton> TabsInOrder(GameRun game) =>
        [.. game.Get(Strip + "List").GetAllInChildren<UIActivityCenterTabButton>().OrderBy(static tab => tab.Node.AnchoredPosition.X).ThenByDescending(static tab => tab.Node.AnchoredPosition.Y)];

    private static bool IsWhole(GameRun game, Node tab)
    {
        // The tab's position is brought into the list's own space, where distances count from the
        // middle. In a view 400 wide, a tab 100 wide at 160 reaches 210, beyond 200.5, and is not
        // whole; the half unit allows for rounding.
        var (view, middle) = (game.Get(Strip + "List"), game.Get(Strip + "List").WorldToLocal(tab.Position));
        return Math.Abs(middle.X) + tab.Width / 2 <= view.Width / 2 + .5f;
    }

    [Fact]
    public void EventsKeepTheirPlacesAndTheLastIsTwoTapsAway()
    {
        using var game = OnABusyDay();
        game.SavePicture("events-strip");
        string[] names = [.. TabsInOrder(game).Select(static tab => tab.Node.GetInChildren<Text>()!.Content)];
        // Turning every notice round before reopening shows whether the order of the tabs depends
        // on them; the names must come out as before.
        ActivityCenterMgr.Instance.GetPositionActivityDatas(ActivityPosition.ActivityPanel).ForEach(static activity => activity.SetNoticeStatus(!activity.IsNotice));
        game.Tap("UIActivityCenterPanel/Panel/CloseButton");
        game.Seconds(1);
        game.Tap("activity/Panel/Button");
        game.Until("the window is open again", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        game.Seconds(1);
        var tabs = TabsInOrder(game);
        Assert.Equal(names, tabs.Select(static tab => tab.Node.GetInChildren<Text>()!.Content));
        // Needs a strip too long for its view: First throws if no tab is cut off.
        var half = tabs.First(tab => !IsWhole(game, tab.Node));
        game.Tap(half.Node.Find("Off")!);
        game.Until("the tab has come in", () => IsWhole(game, half.Node));
        // The first of the two taps brings the end of the strip in, where More has nothing left to
        // show; the second chooses the last tab.
        game.Tap(Strip + "More");
        game.Seconds(1);
        Assert.False(game.Sees(Strip + "More"));
        game.Tap(tabs[^1].Node.Find("Off")!);
        game.Seconds(1);
        game.SavePicture("events-strip-end");
        Assert.True(tabs[^1].Node.Find("On")!.IsActive);
        game.CheckLog();
    }

    [Fact]
    public void WhoeverLeavesAnEventIsBackAtItsPage()
    {
        using var game = OnABusyDay();
        EventCenter.Invoke(EventNames.MoveToActivityItem, ActivityName.WishTree);
        game.Seconds(1);
        game.Tap("UIActivityCenterPanel/Panel/Go");
        game.Until("the tree is there", () => game.Sees("WishTreePopup/Tree") && !game.Sees("UIActivityCenterPanel"));
        game.Seconds(2);
        // The reward's window may or may not have come up as well, so the number of Escapes is not
        // fixed.
        while (game.Sees("WishTreeFreeRewardPopup") || game.Sees("WishTreePopup"))
        {
            game.Key(Key.Escape);
            game.Seconds(1);
        }
        game.Until("the events are back", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        Assert.Equal(ActivityName.WishTree, ActivityCenterMgr.Instance.LastPage);
        game.Seconds(1);
        game.SavePicture("events-strip-back");
        game.Key(Key.Escape);
        game.Until("the wheel is free", static () => FreeScreen.IsFree);
        game.Seconds(3);
        // Closing the window by hand has to be final, unlike its return after the tree was left.
        Assert.False(game.Sees("UIActivityCenterPanel"));
    }
}
