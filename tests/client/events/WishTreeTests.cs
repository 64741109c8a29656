/*
 * Plays the wish tree in the client, from the free balls to the box shared by all players, and
 * checks the arithmetic of its bar without a game. AtTheTree prepares the player on the server,
 * logs in and jumps to the popup, and Mark finds a milestone on one of the two bars. The tests
 * then tap and read the counter or WishTreeMgr, whose lists are the client's copy of the
 * milestones.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The wish tree: free balls, wishes, milestones of one's own and of all players.</summary>
public sealed class WishTreeTests
{
    private static WishTreeData Data => WishTreeMgr.Instance.wishTreeData!;

    /// <param name="balls">Wish balls.</param>
    /// <param name="hasFree">Today's free balls have not been taken.</param>
    private static GameRun AtTheTree(long balls, bool hasFree = false, Action<Player>? equip = null)
    {
        // The steps build on each other: the event must be started before its run can be read, and
        // equip comes last so that it can add to a record that already belongs to this run.
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<IslandRecord>().Id = 4;
            Events.Start(player, WishTree.Id, 86400);
            player.SetAmount(PropertyType.WishTreeBall, balls);
            player.SetAmount(PropertyType.Diamond, 500);
            if (!hasFree)
            {
                // Marks today's free balls as taken, as otherwise their popup would open over the
                // tree and catch the taps of the other tests.
                var tree = player.Record<WishTreeRecord>();
                (tree.Run, tree.Since, tree.FreeDay) = (Events.Last(player, WishTree.Id)!.Run, player.World.Now, player.World.Day());
            }
            equip?.Invoke(player);
        });
        // The jump needs the event's data, so it has to wait for it.
        game.Until("the event is known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.WishTree) != null);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.WishTree, JumpFormType.None, null));
        game.Until("the tree is there", () => game.Sees("WishTreePopup/Tree"));
        game.Seconds(1.5f);
        return game;
    }

    /// <summary>
    /// The bar is "Own" or "All", and the index counts from 0 within the page on display, not over
    /// all milestones. The node is looked up on each call, so call it again after the bar may have
    /// been rebuilt.
    /// </summary>
    private static Node Mark(GameRun game, string bar, int index) => game.Get($"WishTreePopup/{bar}/Progress/Marks").Children[index];

    /// <summary>
    /// Starts with no balls at all, so the 6 on the counter are just the free ones.
    /// </summary>
    [Fact]
    public void FreeBallsComeOnceADay()
    {
        using var game = AtTheTree(balls: 0, hasFree: true);
        game.Until("they are offered", () => game.Sees("WishTreeFreeRewardPopup/Panel/Content/Take"));
        game.Seconds(1);
        game.SavePicture("wish-free");
        game.Tap("WishTreeFreeRewardPopup/Panel/Content/Take");
        game.TakeRewards();
        game.Until("they are here", () => game.TextOf("WishTreePopup/Counter"), "6");
        Assert.False(Data.IsDailyFirst);
        game.CheckLog();
    }

    [Fact]
    public void WishesBringRewardsAndFillBothBars()
    {
        using var game = AtTheTree(balls: 100);
        game.SavePicture("wish-tree");
        // A refused wish must cost nothing: the counter still has to say 100. Only then is the
        // fault cleared and the same button tapped again, which costs 2 and leaves 98.
        game.Faults.Refuse((int)CMD.GameWishTreeDrawReq, 4001);
        game.Tap("WishTreePopup/Small");
        game.Seconds(2);
        Assert.Equal("100", game.TextOf("WishTreePopup/Counter"));
        game.Faults.Clear();

        game.Tap("WishTreePopup/Small");
        game.Seconds(.6f);
        game.SavePicture("wish-shake");
        game.TakeRewards();
        game.Until("the price is paid", () => game.TextOf("WishTreePopup/Counter"), "98");
        game.Seconds(1);
        // One small wish is enough for the first milestone of the player's own bar.
        game.Tap(Mark(game, "Own", 0).Find("Press")!);
        game.Until("the reward is offered", () => game.Sees("WishTreeTargetRewardPanel/Prizes/Take"));
        game.Seconds(1);
        game.SavePicture("wish-reached");
        game.Tap("WishTreeTargetRewardPanel/Prizes/Take");
        game.Until("it is taken", static () => WishTreeMgr.Instance.selfProgressInfoList[0].Status);
        game.Seconds(3);

        // The fourth milestone is not reached yet, so pressing it shows a bubble instead of a
        // reward. The tap on the tree puts it away.
        game.Tap(Mark(game, "Own", 3).Find("Press")!);
        game.Seconds(1);
        game.SavePicture("wish-bubble");
        game.Tap("WishTreePopup/Tree");
        game.Seconds(1);

        // Four big wishes bring all players to the first hundred.
        for (int i = 0; i < 4; i++)
        {
            game.Until("the next wish can be made", static () => GameRun.CanTap || UIManager.Instance.GetTopWinID() == WinID.WishTreePopup);
            game.Tap("WishTreePopup/Big");
            game.TakeRewards();
            game.Seconds(1);
        }
        // Whether this player wins is decided by the server, and the client learns of it some time
        // after the wish, hence the longer limit.
        game.Until("the player has won the box of all", static () => WishTreeMgr.Instance.entrieProgressInfoList[0].IsReach, seconds: 20);
        game.Seconds(1);
        game.SavePicture("wish-won");
        game.Tap(Mark(game, "All", 0).Find("Press")!);
        game.Seconds(1);
        game.Tap("WishTreeTargetRewardPanel/Prizes/Take");
        // The mark is fetched inside the condition, so each look sees the bar as it is then.
        game.Until("the winner's picture is there", () => Mark(game, "All", 0).Find("Avatar")!.ActiveSelf);
        game.Seconds(3);
        game.SavePicture("wish-later");
        game.Tap("WishTreePopup/Winners");
        game.Seconds(1.5f);
        game.SavePicture("wish-winners");
        game.CheckLog();
    }

    /// <summary>
    /// One ball is less than the 2 a small wish costs, so the tap leads to the shop. The purchase
    /// adds 2, which makes 3, and no wish is made along the way.
    /// </summary>
    [Fact]
    public void WhoHasNoBallsIsOfferedSome()
    {
        using var game = AtTheTree(balls: 1);
        game.Tap("WishTreePopup/Small");
        game.Until("balls are for sale", () => game.Sees("BuyMultipleDialog/Panel/Content/Buy"));
        game.Seconds(1);
        game.SavePicture("wish-buy");
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.TakeRewards();
        game.Until("they are here", () => game.TextOf("WishTreePopup/Counter"), "3");
    }

    /// <summary>
    /// The arguments are the index of the page's first milestone, the milestones reached on that
    /// page and the wishes made. Five milestones share the bar, so each is worth a fifth: 25 wishes
    /// are two whole parts and half of the third, 2.5 / 5 = .5. On the second page 50 is the start,
    /// so 55 gives .5 / 5 = .1.
    /// </summary>
    [Theory]
    [InlineData(0, 2, 25, .5f)]      // 10 and 20 are reached, half the way to 30 is done
    [InlineData(0, 0, 5, .1f)]
    [InlineData(5, 0, 55, .1f)]      // a later page begins where the last one ended
    [InlineData(0, 5, 50, 1f)]
    public void TheBarShowsTheWayToTheNextMilestone(int first, int reached, long wishes, float expected)
    {
        // Ten milestones at 10, 20 and so on up to 100, which make two pages of five.
        List<WishTimesRewardBase> all = [.. Enumerable.Range(1, 10).Select(static i => new WishTimesRewardBase { WishTimes = 10 * i })];
        Assert.Equal(expected, WishTreeRules.Filling(all, first, 5, reached, wishes), 3);
    }

    /// <summary>
    /// Milestones 1 to 4 are paid, so taking the fifth, index 4, completes the page and the bar
    /// turns to the next one.
    /// </summary>
    [Fact]
    public void NoPageIsSkippedWhenTheEventIsAskedForMeanwhile()
    {
        using var game = AtTheTree(balls: 0, equip: static player =>
        {
            var tree = player.Record<WishTreeRecord>();
            tree.Wishes = 23;
            tree.Paid.UnionWith([1, 2, 3, 4]);
        });
        game.Tap(Mark(game, "Own", 4).Find("Press")!);
        game.Until("the reward is offered", () => game.Sees("WishTreeTargetRewardPanel/Prizes/Take"));
        game.Seconds(1);
        game.Tap("WishTreeTargetRewardPanel/Prizes/Take");
        game.Until("it is taken", static () => WishTreeMgr.Instance.selfProgressInfoList[4].Status);
        // Asks for the event's data while the page is turning. The answer must not turn it a
        // second time, so curPage has to be 2 and no higher.
        CoroutineProxy.Start(WishTreeMgr.Instance.RequestWishTreeData(null));
        game.Seconds(5);
        Assert.Equal(2, WishTreeMgr.Instance.curPage);
    }
}
