/*
 * Plays the sale of time-limited packages end to end: taps go to the client's windows by path, and
 * results are read from the client's managers and from the server's player. The equip callbacks
 * prepare the player and mostly start the event; where a test starts it after the login, the
 * client must request the activity list before the pack can be opened. Buy stops at the store's
 * confirmation, so callers collect the goods themselves with TakeRewards. For the staged pack,
 * PriceOf and Chain are read anew after every sale, and TakeMore picks up prizes that follow the
 * goods.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Packages that are sold for a while.</summary>
public sealed class OfferTests
{
    /// <summary>
    /// The length is in seconds, so 86400 keeps the package running for a whole day, longer than
    /// the waits of the tests. The run is handed over undisposed and the caller owns it.
    /// </summary>
    private static GameRun WithPackage() => GameRun.LoggedIn(equip: static player =>
    {
        player.Record<IslandRecord>().Id = 3;
        Events.Start(player, DailyPackage.Id, 86400);
    });

    /// <summary>
    /// The window must already be open or about to open, since nothing here opens it. Input has to
    /// be enabled as well as the button visible before the tap. The goods are still to be taken on
    /// return.
    /// </summary>
    private static void Buy(GameRun game)
    {
        game.Until("the price is known", () => game.Sees("DailyPackagePopup/Panel/Buy") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(1);
        game.Tap("DailyPackagePopup/Panel/Buy");
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
    }

    [Fact]
    public void ThePackageOfTheDayShowsItselfAndIsSoldTwice()
    {
        using var game = WithPackage();
        game.Until("it shows itself", () => game.Sees("DailyPackagePopup"), seconds: 30);
        game.Seconds(2);
        game.SavePicture("offer-daily");
        // Read before the purchase: afterwards client and server must agree, and the amount must
        // also differ from this one. Equality alone would hold even if nothing had been delivered.
        long energy = Global.UserData.Energy.Value;
        Buy(game);
        game.TakeRewards();
        game.Until("the window has gone", () => !game.Sees("DailyPackagePopup"));
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)), Global.UserData.Energy.Value);
        Assert.NotEqual(energy, Global.UserData.Energy.Value);

        game.Seconds(1);
        game.SavePicture("offer-entrance");
        // The window closed after the first sale, so the second goes through the pack's entrance.
        // Once that is sold too, the entrance itself has to vanish.
        game.OpenPack(DailyPackage.Id);
        Buy(game);
        game.TakeRewards();
        game.Until("the offer has gone", () => !GameRun.HasPack(DailyPackage.Id));
        game.CheckLog();
    }

    [Fact]
    public void AnOfferThatEndsWaitsForThePayment()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            // The event lasts 60 seconds and the store's dialog is left open for 75, so the offer
            // has ended before the payment is confirmed. The goods must still arrive.
            Events.Start(player, DailyPackage.Id, 60);
        });
        game.Until("the price is known", () => game.Sees("DailyPackagePopup/Panel/Buy") && GameStateMgr.Instance.InputEnabled, seconds: 30);
        game.Seconds(1);
        game.Tap("DailyPackagePopup/Panel/Buy");
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(75);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.TakeRewards();
        game.Until("the window goes then", static () => UIManager.Instance.GetTopWinID() == WinID.None, seconds: 30);
    }

    /// <summary>Nobody is met with a price on the first evening.</summary>
    [Fact]
    public void OffersOpenByThemselvesFromTheSecondDayOn()
    {
        using var game = WithPackage();
        UserPrefs.SetString(PrefsKeys.OpeningOffers, "");
        game.Seconds(20);
        game.Check("the first day", static () => UIManager.Instance.IsWinOpened(WinID.DailyPackagePopup), false);
        game.Restart();
        game.LogIn();
        game.Seconds(20);
        game.Check("the same evening", static () => UIManager.Instance.IsWinOpened(WinID.DailyPackagePopup), false);
        // The 13 hours pass within the restart, and the event is started again on the server
        // before the login button is tapped, so the login already meets a running package.
        game.Restart(() => game.Clock.Advance(TimeSpan.FromHours(13)));
        game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, DailyPackage.Id, 86400));
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.TakeRewards();
        game.Until("the news are there", static () => UIManager.Instance.IsWinShowing(WinID.BulletinBoardPanel), seconds: 30);
        game.Seconds(1);
        UIManager.Instance.CloseWin(WinID.BulletinBoardPanel);
        game.Until("the second day", static () => UIManager.Instance.IsWinShowing(WinID.DailyPackagePopup), seconds: 150);
        // Only a tenth of a second lies between the window and the check, so a price that arrives
        // noticeably later fails the test.
        game.Seconds(.1f);
        game.Check("it has a price at once", () => game.Sees("$3.99"), true);
    }

    [Fact]
    public void AnOfferThatCannotBeHadClosesAndHoldsUpNothing()
    {
        using var game = WithPackage();
        // The refusal is in place before the window is opened by hand. The window has to close
        // itself, and afterwards the wheel must accept taps again.
        game.Faults.Refuse((int)CMD.GameDailyPackageReq, 1);
        game.Seconds(8);
        UIManager.Open(WinID.DailyPackagePopup);
        game.Until("the window closes by itself", static () => !UIManager.Instance.IsWinOpened(WinID.DailyPackagePopup), seconds: 40);
        game.Until("the wheel is free", static () => GameRun.CanTap);
    }

    [Fact]
    public void PacksHoldMoreForSomeHoursAndKeepWhatTheyHavePromised()
    {
        using var game = WithPackage();
        game.Until("it shows itself", () => game.Sees("DailyPackagePopup/Bonus/Tag"), seconds: 30);
        long Left() => PackageBonusMgr.Instance.LeftSeconds(DailyPackage.Id);
        while (Left() > 20)
        {
            // Each jump covers at most 25 minutes and stops 15 seconds before the bonus ends. With
            // 4000 seconds left it moves 1500; with 1000 left it moves 985. The loop ends with at
            // most 20 seconds to go and the bonus still running.
            game.Clock.Advance(TimeSpan.FromSeconds(Math.Min(1500, Left() - 15)));
            game.Seconds(6);
        }
        game.SavePicture("offer-better");
        long diamonds = Global.UserData.Diamond.Value;
        game.Tap("DailyPackagePopup/Panel/Buy");
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        // Longer than the 20 seconds that can remain, so the bonus runs out while the dialog is
        // open. The 375 diamonds shown at the tap must be delivered all the same, not the usual
        // 250.
        game.Seconds(100);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.TakeRewards();
        Assert.Equal(diamonds + 375, Global.UserData.Diamond.Value);

        game.Until("the window has gone", () => !game.Sees("DailyPackagePopup"));
        game.Seconds(1);
        game.OpenPack(DailyPackage.Id);
        game.Until("it holds the usual again", () => game.Sees("DailyPackagePopup") && game.Sees("250") && !game.Sees("375"));
        Buy(game);
        game.TakeRewards();
        // The first sale brought 375 and the second, made after the bonus, 250: together 625 above
        // the starting amount.
        Assert.Equal(diamonds + 375 + 250, Global.UserData.Diamond.Value);
        game.CheckLog();
    }

    [Fact]
    public void TheNextDayHasAPackageOfItsOwn()
    {
        // Ten minutes before midnight UTC, with an event of 600 seconds: the package runs out as
        // the day does. The 12 minutes added later lead safely into the next day.
        using var game = GameRun.LoggedIn(now: new DateTimeOffset(2026, 3, 14, 23, 50, 0, TimeSpan.Zero), equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, DailyPackage.Id, 600);
        });
        game.Until("it shows itself", () => game.Sees("DailyPackagePopup"), seconds: 30);
        game.Seconds(2);
        game.Tap("DailyPackagePopup/Panel/CloseButton");
        // Kept before the clock moves, because the manager's data is replaced by the next day's
        // package.
        string first = DailyPackageMgr.Instance.Data.Pid;
        game.Clock.Advance(TimeSpan.FromMinutes(12));
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            DailyPackage.Count(player);
            DailyPackage.Count(player);
            Events.Start(player, DailyPackage.Id, 86400);
        });
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the door is there", () => GameRun.HasPack(DailyPackage.Id) && GameRun.CanTap);
        game.Seconds(2);
        game.OpenPack(DailyPackage.Id);
        Buy(game);
        game.TakeRewards();
        Assert.NotEqual(first, DailyPackageMgr.Instance.Data.Pid);
    }

    /// <summary>
    /// Evaluated at each use, so a wait on CurrentStage notices data that the manager has exchanged
    /// since the last look.
    /// </summary>
    private static MultiStagePackData Chain => MultiStagePackMgr.Instance.MultiStagePackData;

    /// <summary>
    /// Searches by the stage's index and not by position, because the list moves up after a sale.
    /// Items without a stage are passed over. The window must be open and the stage on show,
    /// otherwise this throws.
    /// </summary>
    private static Node PriceOf(int stage) => UIManager.Instance.GetWinInstance(WinID.UIMultiStagePack)!.Node.GetAllInChildren<MultiStagePackItem>()
        .Find(item => item.Stage?.Idx == stage)!.GetFlyStartTrans();

    private static bool CanBuy => GameStateMgr.Instance.InputEnabled && !RewardMgr.Instance.IsDisplayingReward && !RewardMgr.Instance.IsPlayingReward;

    [Fact]
    public void EveryPackageOfTheChainOpensTheNext()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            player.SetAmount(PropertyType.Diamond, 500);
        });
        game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, StagePack.Id, 86400));
        // The event was started on the server after the login, so the client learns of it only by
        // asking for the list.
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the offer is there", () => GameRun.HasPack(StagePack.Id));
        game.Seconds(1);
        game.OpenPack(StagePack.Id);
        game.Until("it opens", static () => UIManager.Instance.IsWinShowing(WinID.UIMultiStagePack));
        game.Seconds(2);
        game.SavePicture("offer-chain");
        // A package further down the chain must not be for sale yet: the tap on stage 1 has to
        // leave the current stage at 0.
        game.Tap(PriceOf(1));
        game.Seconds(1);
        Assert.Equal(0, Chain.CurrentStage);

        for (int stage = 0; stage < 6; stage++)
        {
            game.Until("the package can be bought", static () => CanBuy);
            game.Seconds(1);
            game.Tap(PriceOf(stage));
            // Only stages 0 and 4 are confirmed in the store's dialog; for 1, 2, 3 and 5 the goods
            // follow the tap directly.
            if (stage is 0 or 4)
            {
                game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
                game.Seconds(1);
                game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
            }
            game.TakeRewards();
            // The sale of stage 0 moves the chain to 1, and that of stage 5 to 6, one past the
            // last package.
            game.Until("the next one is on sale", static () => Chain.CurrentStage, stage + 1);
            game.Seconds(.6f);
            game.SavePicture($"offer-chain-{stage}-bar");
            // The condition acts as well as asks: each try takes a prize if one is up, and the
            // wait ends at the first try that finds none.
            game.Until("everything has been shown", () => !TakeMore(game), seconds: 30);
            game.SavePicture($"offer-chain-{stage}");
            if (stage == 0)
                Assert.Equal(1, UIManager.Instance.GetWinInstance(WinID.UIMultiStagePack)!.Node.GetAllInChildren<MultiStagePackItem>()[0].Stage!.Idx);
        }
        game.Until("the chain has gone", () => !UIManager.Instance.IsWinOpened(WinID.UIMultiStagePack) && !GameRun.HasPack(StagePack.Id), seconds: 30);
        game.Until("what the server counts", () => Global.UserData.Diamond.Value,
            game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Diamond)));
        game.CheckLog();
    }

    /// <summary>The next package fills a part of the bar.</summary>
    private static GameRun BeforeAPrizeOfTheChain()
    {
        var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            player.SetAmount(PropertyType.Diamond, 500);
            Events.Start(player, StagePack.Id, 86400);
            // The record belongs to the running event, so the event has to be started first. Stage
            // 1 is then the package on sale, with 10 points already on the bar.
            var chain = player.Record<StagePackRecord>(Events.Running(player, StagePack.Id)!);
            (chain.Stage, chain.Score) = (1, 10);
        });
        game.Until("the offer is there", () => GameRun.HasPack(StagePack.Id));
        game.Seconds(5);
        game.OpenPack(StagePack.Id);
        game.Until("it opens", static () => UIManager.Instance.IsWinShowing(WinID.UIMultiStagePack));
        game.Seconds(2);
        return game;
    }

    /// <summary>After a slow answer the game asks for the events while the goods are shown.</summary>
    [Fact]
    public void ASlowPurchaseShowsThePrizeOfTheBarToo()
    {
        using var game = BeforeAPrizeOfTheChain();
        game.Faults.Set((int)CMD.PayExchangeReq, new Fault(FaultKind.Late, 3), times: 1);
        game.Tap(PriceOf(1));
        game.Until("the goods are shown", static () => RewardMgr.Instance.IsDisplayingReward, seconds: 20);
        // The goods stay untouched while the event list may come in. Taking them must not cost the
        // player the bar's prize, which has to appear next.
        game.Seconds(4);
        game.TakeRewards();
        game.Until("the next one is on sale", static () => Chain.CurrentStage, 2);
        game.Until("the bar's prize is shown", static () => RewardMgr.Instance.IsDisplayingReward, seconds: 15);
    }

    [Fact]
    public void APrizeOfTheBarThatCameWithoutAWordCounts()
    {
        using var game = BeforeAPrizeOfTheChain();
        game.Faults.Set((int)CMD.MultiStageAddScoreReq, new Fault(FaultKind.Ignore), times: 1);
        game.Tap(PriceOf(1));
        game.TakeRewards();
        game.Until("the next one is on sale", static () => Chain.CurrentStage, 2, seconds: 30);
        // The server's amount is read once, as the argument, and the client has to reach it.
        game.Until("what the server counts", static () => Global.UserData.Energy.Value, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)));
    }

    /// <summary>Prizes of the bar come after the goods.</summary>
    private static bool TakeMore(GameRun game)
    {
        // Gives a following prize three seconds to appear. True means one was taken and another
        // may come; false means none showed up.
        game.Seconds(3);
        if (!RewardMgr.Instance.IsDisplayingReward)
            return false;
        game.TakeRewards();
        return true;
    }
}
