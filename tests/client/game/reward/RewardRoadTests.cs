/*
 * Plays the game against a server that runs inside the test and follows rewards from the grant to
 * the counters. A test logs in through GameRun, then either changes the player on the server with
 * Deliver or displays a RewardDisplayInfo made on the client. From there it waits for windows by
 * their WinID, taps through them and compares what the screen shows with fixed numbers or with the
 * server's own amounts. The waits follow the order in which the windows must appear, so moving one
 * changes what is tested.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Rewards from the real server, taken by a player.</summary>
public sealed class RewardRoadTests
{
    /// <summary>
    /// The text is cut at single spaces into pairs of a key, with an optional sub key after a
    /// colon, and an amount: "picFrame:5 1" is one frame with sub key 5. The player is found by the
    /// Uid of the logged-in user, so the login has to come first.
    /// </summary>
    private static void Deliver(GameRun game, string rewards) =>
        game.Server.Change(Global.UserData.Uid, player => player.Deliver(Deliveries.Read(rewards.Split(' '))));

    [Fact]
    public void APresentIsShownPartByPartAndCountedWhenItHasArrived()
    {
        using var game = GameRun.LoggedIn(energy: 30, coins: 5_000);
        game.Seconds(3);
        Deliver(game, "money 300 picFrame:5 1 tili 12 tmoney 4 shieldSkin:3 120");
        game.Until("the box is shown", static () => UIManager.Instance.IsWinShowing(WinID.RewardDisplayBox), seconds: 30);
        game.Seconds(2);
        // The server has already granted the 300, but the counter must stay at the old sum while
        // the box is still closed.
        game.Check("nothing is counted yet", () => game.TextOf("Money"), "5,000");
        game.Tap("RewardDisplayBox/Panel/Box");
        game.Until("it can be taken", () => game.Sees("RewardDisplayBox/Panel/Confirm"));
        game.Seconds(.5f);
        // Twice in a row: the second tap must not take everything again.
        game.Tap("RewardDisplayBox/Panel/Confirm");
        game.Until("the coins have landed", () => game.TextOf("Money"), "5,300");
        // The windows do not follow the order of the delivery, where the frame is named before the
        // skin: coins land first, then comes the skin, then the frame.
        game.Until("then the skin comes", static () => UIManager.Instance.IsWinShowing(WinID.UIGainShieldSkin));
        game.Seconds(1);
        game.Tap("UIGainShieldSkin/Panel/Confirm");
        game.Until("and then the frame", static () => UIManager.Instance.IsWinShowing(WinID.GotPicFramePopup));
        game.Seconds(1);
        game.Tap("GotPicFramePopup/Panel/Content/Confirm");
        game.Until("nothing is left", static () => !RewardMgr.Instance.IsPlayingReward && !RewardMgr.Instance.IsDisplayingReward);
        // The client's values are held against the server's amounts, so a total lost or counted
        // twice on the client side shows up here even if the texts looked right.
        game.Check("what the server counts", () => (Global.UserData.Money.Value, Global.UserData.Energy.Value),
            game.Server.Change(Global.UserData.Uid, player => (player.Amount(PropertyType.Money), player.Amount(PropertyType.Energy))));
        game.CheckLog();
    }

    [Fact]
    public void WhoComesEveryDayIsWelcomedWithABox()
    {
        using var game = GameRun.LoggedIn(energy: 10, coins: 1_000);
        // Taking one off Gift makes the daily present due again. The record is changed on the
        // server, so the client learns of it only through the logout and the new login that
        // follow.
        game.Server.Change(Global.UserData.Uid, static player => player.Record<DailyRecord>().Gift--);
        EventCenter.Invoke(EventNames.Logout);
        game.Until("the game is left", () => Global.GameStatus == GameStatus.Login && game.Sees("BtnGuest"), seconds: 30);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.Until("the box is shown", static () => UIManager.Instance.IsWinShowing(WinID.RewardDisplayBox), seconds: 30);
        game.Seconds(1.5f);
        game.SavePicture("reward-daily");
        game.TakeRewards();
        // The box brings 15 energy and 500,000 coins on top of the 10 and 1,000 from the login.
        game.Until("energy and coins are there", () => (game.TextOf("Energy"), game.TextOf("Money")), ("25/50", "501,000"));
        game.CheckLog();
    }

    [Fact]
    public void AFrameThatThePlayerHasComesAsEnergy()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        game.Seconds(3);
        Deliver(game, "picFrame:2 1");
        // No frame is given beforehand: the player already has frame 2 after the login. The
        // exchange is worth 30 energy, which takes the counter from 10 to 40.
        game.Until("the exchange is shown", static () => UIManager.Instance.IsWinShowing(WinID.GotPicFrameTransEnergyPopup), seconds: 30);
        game.Seconds(1);
        game.SavePicture("reward-frame-exchange");
        game.Tap("GotPicFrameTransEnergyPopup/Panel/Content/Confirm");
        game.Until("the energy is shown", static () => UIManager.Instance.IsWinShowing(WinID.SingleRewardPopup));
        game.Seconds(1);
        game.TakeRewards();
        game.Check("and counted", () => game.TextOf("Energy"), "40/50");
        game.Check("as the server does", () => game.Server.Change(Global.UserData.Uid, player => player.Amount(PropertyType.Energy)), 40);
    }

    [Fact]
    public void TwoNewFramesAreBothNew()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        game.Seconds(3);
        Deliver(game, "picFrame:6 1 picFrame:7 1");
        for (int i = 0; i < 2; i++)
        {
            // Both rounds wait for the window of a new frame. If the second frame were taken for
            // one the player has, the exchange window would come instead and this wait would run
            // out.
            game.Until("a new frame is shown", static () => UIManager.Instance.IsWinShowing(WinID.GotPicFramePopup), seconds: 30);
            game.Seconds(1.5f);
            game.Tap("GotPicFramePopup/Panel/Content/Confirm");
            // Gives the first window time to go, so that the next round does not mistake it for
            // the second.
            game.Seconds(1);
        }
        game.Until("nothing is left", static () => !RewardMgr.Instance.IsPlayingReward && !RewardMgr.Instance.IsDisplayingReward);
    }

    [Fact]
    public void AnActivityBeginsAndItsIconSlidesIn()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        game.Seconds(5);
        Deliver(game, "tili 5 TriggerActivity:3 3");
        game.Until("it is shown", static () => UIManager.Instance.IsWinShowing(WinID.MultipleRewardPopup), seconds: 30);
        game.Seconds(1.2f);
        game.SavePicture("reward-activity");
        // The popup is not tapped in this test; it has to finish by itself before the activity can
        // be seen running.
        game.Until("the activity runs", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.IslandDiscount) is { IsActPropsTrigger: true, LeftSecond: > 1700 }, seconds: 20);
        game.Seconds(.5f);
        game.SavePicture("reward-activity-icon");
        game.Seconds(3);
        game.SavePicture("reward-activity-icon2");
        game.Check("its icon stands in the column", () => game.Sees("MainEntrance_islandDiscount"), true);
        game.CheckLog();
    }

    /// <summary>Also when the main screen is refreshed while its icon slides in.</summary>
    [Fact]
    public void AnActivityThatBeginsAgainHasOneIcon()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        game.Seconds(5);
        for (int i = 0; i < 2; i++)
        {
            Deliver(game, "tili 5 TriggerActivity:3 3");
            game.Until("it is shown", static () => UIManager.Instance.IsWinShowing(WinID.MultipleRewardPopup), seconds: 30);
            // Both conditions are needed: the show must have ended and its window must be closed
            // before the refreshing starts, so that the refreshes fall into the time when the icon
            // slides in.
            game.Until("it is over", static () => !RewardMgr.Instance.IsPlayingReward && !UIManager.Instance.IsWinOpened(WinID.MultipleRewardPopup), seconds: 30);
            for (int frame = 0; frame < 300; frame++)
            {
                // Refreshing on 300 frames in a row makes it very likely that one lands in the
                // middle of the slide, without the test having to know when that is.
                EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
                game.Frames(1);
            }
            game.Seconds(5);
            // The whole stage is searched, so a second icon is found wherever it hangs. Items may
            // have no data yet, hence the null check. The second round repeats the grant and must
            // still end with one icon.
            Assert.Single(Stage.Root.GetAllInChildren<MainEntranceItem>(), static item => item.Data?.ID == ActivityName.IslandDiscount);
        }
    }

    /// <summary>Behind the window nobody would see it, and all that is won there would wait for it.</summary>
    [Theory]
    [InlineData(Server.Party.Id, CMD.SnoutkinPartyInfoReq, JumpType.SnoutkinParty, WinID.SnoutkinPartyLotteryPanel)]
    [InlineData(HolidayPackage.Id, CMD.GameHolidayPackageReq, JumpType.HolidayPackage, WinID.UIHolidayPackage)]
    public void APrizeThatComesWhileAWindowIsOnItsWayLiesOverIt(string id, CMD asks, JumpType way, WinID window)
    {
        using var game = GameRun.LoggedIn(equip: player => Events.Start(player, id, 86400));
        // Marks the package data as not yet received. Together with the late answer set up next,
        // this keeps the window on its way while the prize is asked for.
        HolidayPackageMgr.Instance.HolidayPackData.IsDataBack = false;
        game.Faults.Set((int)asks, new Fault(FaultKind.Late, 2));
        var menu = new Node("Menu", Stage.Root).Add<CoroutineBehaviour>();
        menu.StartRoutine(JumpInfoHelper.Jump(way, JumpFormType.MainMenu, null));
        // The node that started the jump is destroyed at once, yet the window must still open
        // below. The jump therefore may not depend on the life of the menu that began it.
        menu.Node.Destroy();
        game.Frames(1);
        new RewardDisplayInfo(new RewardData([new RewardItemData(PropertyNames.Money, 300, 0)])).Display();
        game.Until("the window is open", () => UIManager.Instance.IsWinShowing(window));
        // Waiting for the window first and then for the prize's button shows that both are up
        // together. The tap at the end needs the button within reach, not hidden under the window.
        game.Until("the prize is shown", () => game.Sees("SingleRewardPopup/Panel/Confirm"));
        game.Seconds(1);
        game.Tap("SingleRewardPopup/Panel/Confirm");
    }

    /// <summary>The card windows are not part of every build of the game; whoever waits behind them must not wait for ever.</summary>
    [Fact]
    public void AWindowThatDoesNotOpenHoldsNobodyUp()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        bool isDone = false;
        var info = new RewardDisplayInfo(new RewardData([new RewardItemData(PropertyNames.GuardCardBox, 1, 1, 9999)]));
        info.SetCompleteCallback(() => isDone = true).Display();
        // There is no wait between this call and the assertion, so the complete callback must have
        // run by the time TakeRewards returns.
        game.TakeRewards();
        Assert.True(isDone);
    }

    /// <summary>What has no counter on the screen is over at once, and its end can bring the next prize.</summary>
    [Fact]
    public void PrizesBehindOneThatNeedsNoShowComeOnce()
    {
        using var game = GameRun.LoggedIn();
        List<string> seen = [];
        // The callback displays the next prize from inside the end of this one. That is the
        // delicate moment: a queue moved on twice here would show "box" twice or lose a later
        // prize, and the list of names would differ.
        new RewardDisplayInfo(new RewardData(PropertyNames.FireCard, 1)) { IsForceCollectAnimat = true }
            .SetCompleteCallback(() => Prize("box", PropertyNames.Energy, PropertyNames.Shiled)).Display();
        game.Seconds(1);
        Prize("coins", PropertyNames.Money);
        Prize("diamonds", PropertyNames.Diamond);
        game.TakeRewards();
        Assert.Equal(["box", "coins", "diamonds"], seen);
        game.CheckLog();

        void Prize(string name, params string[] things) =>
            new RewardDisplayInfo(new RewardData([.. things.Select(static thing => new RewardItemData(thing, 1, 1))])).SetCompleteCallback(() => seen.Add(name)).Display();
    }

    /// <summary>Only the counter waits for the show of a gain, and for no other gain than that.</summary>
    [Theory]
    [InlineData(PropertyType.Money, "Left/Money/Display", "1,005", "1,025")]
    [InlineData(PropertyType.Diamond, "Right/Diamond/Display", "55", "75")]
    [InlineData(PropertyType.Energy, "Energy", "15/50", "35/50")]
    public void TheSecondGiftIsNotCountedWithTheFirst(PropertyType type, string counter, string afterFirst, string afterSecond)
    {
        using var game = GameRun.LoggedIn(coins: 1_000, energy: 10);
        // Building a gift already gives it on the server and carries the new total, so both totals
        // are known before either show has ended. With 1,000 coins the totals are 1,005 and 1,025;
        // the counter must stop at the first until the second gift is opened.
        var first = Gift(5);
        Gift(20).Display();
        // The second waits until the player opens it.
        first.Finish();
        game.Seconds(2);
        game.Check("the first has arrived", () => game.TextOf(counter), afterFirst);
        game.TakeRewards();
        game.Until("then the second", () => game.TextOf(counter), afterSecond);

        RewardDisplayInfo Gift(long gain) =>
            new([new Reward { PropID = type, Min = gain, Max = gain, Incr = gain, Total = game.Server.Change(Global.UserData.Uid, player => player.Give(type, gain).Total) }]);
    }
}
