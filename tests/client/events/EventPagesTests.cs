/*
 * Opens the events' window by a jump and moves between its pages by raising MoveToActivityItem,
 * then checks what the page shows. The first test counts prizes and then empties a list to bring
 * up the text, the second loses an answer during a change of page, and the third lets an event run
 * out under its open page. In each of them the client must know the events before the jump, so a
 * wait for the activity data comes first.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The pages of the events' window between picture and button.</summary>
public sealed class EventPagesTests
{
    private const string Detail = "UIActivityCenterPanel/Panel/Content/Detail/";

    [Fact]
    public void APageShowsWhatCanBeWonOrTellsMore()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            foreach (string id in (string[])[WishTree.Id, MagicTree.Id, LuckyPool.Id, OrderBoard.Id, Snoutkin.Server.CoinMiner.Id])
                Events.Start(player, id, 86400);
        });
        game.Until("the events are known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.LuckPool) != null);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.WishTree));
        game.Until("the window is open", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        // Each pair is a page and the number of active prizes it must show.
        foreach (var (id, prizes) in ((string, int)[])[(ActivityName.WishTree, 3), (ActivityName.LuckPool, 2), (ActivityName.MagicTree, 3), (ActivityName.IndentMission, 3), (ActivityName.CoinMiner, 4)])
        {
            EventCenter.Invoke(EventNames.MoveToActivityItem, id);
            // A page without its prizes counts as 0, so the wait goes on until the row is there
            // with exactly the expected number.
            game.Until("the prizes of " + id, () => game.Sees(Detail + "Prizes") ? game.Get(Detail + "Prizes/Row/Rewards").Children.Count(static prize => prize.ActiveSelf) : 0, prizes);
            game.Seconds(1);
            game.SavePicture("event-page-" + id);
            Assert.False(game.Sees(Detail + "Story"));
        }
        // With the client's list of prizes emptied, the same page has to fall back to its story;
        // the event is raised again so that the page is shown anew.
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.WishTree)!.Prizes.Clear();
        EventCenter.Invoke(EventNames.MoveToActivityItem, ActivityName.WishTree);
        game.Until("the text has the place of the prizes", () => game.Sees(Detail + "Story") && !game.Sees(Detail + "Prizes") && !game.Sees(Detail + "Desc"));
        game.Seconds(1);
        game.SavePicture("event-page-story");
    }

    [Fact]
    public void ATabShowsItsOwnPageOnABadLineToo()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, WishTree.Id, 86400);
            Events.Start(player, LuckyPool.Id, 86400);
        });
        game.Until("the events are known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.LuckPool) != null);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.WishTree));
        game.Until("one is open", () => game.TextOf(Detail + "Banner/Title"), "The wish tree");
        // Set after the first page has its title, so the loss meets the move to the pool and not
        // the opening of the window.
        game.Faults.Set("activityCenter/detail", new Fault(FaultKind.LoseAnswer));
        EventCenter.Invoke(EventNames.MoveToActivityItem, ActivityName.LuckPool);
        game.Seconds(1);
        Assert.Equal("The lucky pool", game.TextOf(Detail + "Banner/Title"));
    }

    [Theory]
    [InlineData("mining", WinID.CoinMinerPopup)]
    [InlineData("luckyPool", WinID.LuckyPoolPopup)]
    public void AnEventThatEndsUnderItsOpenPageSaysSo(string id, WinID window)
    {
        using var game = GameRun.LoggedIn(200, 1, 5_000_000, player =>
        {
            player.Record<IslandRecord>().Id = 10;
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner", "dungeon", "magicTree", "pic"]);
            // Thirty seconds are enough to open the page and short enough for the event to end
            // while the test looks on.
            Events.Start(player, id, 30);
        });
        game.Until("the event is known", () => ActivityCenterMgr.Instance.GetActivityData(id) != null);
        var record = ActivityCenterMgr.Instance.GetActivityData(id)!;
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, id));
        game.Until("its page is open", static () => UIManager.Instance.IsWinShowing(WinID.UIActivityCenterPanel));
        // Three seconds past the end keep the check off the very moment of ending; from a start of
        // 30 seconds that takes about 33, well within the limit of 60.
        game.Until("it is over", () => record.LeftSecond < -3, seconds: 60);
        // The button may be gone by now. If it is still there, tapping it must not open the
        // event's own window.
        if (game.Sees("UIActivityCenterPanel/Panel/Go"))
            game.Tap("UIActivityCenterPanel/Panel/Go");
        game.Seconds(3);
        Assert.False(UIManager.Instance.IsWinShowing(window));
    }
}
