/*
 * Follows the timed offers from the first greeting to the delivery, with the store's question, the
 * network or the clock getting in the way. Start begins the offers on the server, Open clears the
 * screen and returns the window's purchase buttons, and Tap leads to the store's question, which
 * each test answers or leaves open. Paid and Held read the server's records, so a payment is
 * judged by what was booked and not by what the client shows. ComeBack begins a new session, if
 * wanted some hours later.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Every offer on its whole way: met, declined, interrupted, paid while the answer is lost. It is paid, delivered and shown once.</summary>
public sealed class OfferRoadTests
{
    private const string Question = "UICommonDialogSnout";

    private static GameRun Start(params string[] offers) => GameRun.LoggedIn(equip: player =>
    {
        player.Record<IslandRecord>().Id = 5;
        player.SetAmount(PropertyType.Diamond, 500);
        foreach (string offer in offers)
            Begin(player, offer);
    });

    /// <summary>
    /// The offer runs for ten days, longer than any test here moves the clock. For the holiday
    /// offer the record also gets the number of the current run and its first package marked as
    /// bought, so that the next one is on sale.
    /// </summary>
    internal static void Begin(Player player, string offer)
    {
        // Must come first: the holiday's record takes its Run from the running event, which does
        // not exist before this call.
        Events.Start(player, offer, 10 * 86400);
        // The first of the holiday's packages costs no money.
        if (offer == HolidayPackage.Id)
            (player.Record<HolidayPackageRecord>().Run, player.Record<HolidayPackageRecord>().Bought) = (Events.Running(player, offer)!.Run, [1, 0, 0]);
    }

    private static int Paid(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Record<OrdersRecord>().Paid);

    private static (long, long, long) Held(GameRun game) => game.Server.Change(Global.UserData.Uid, static player =>
        (player.Amount(PropertyType.Money), player.Amount(PropertyType.Energy), player.Amount(PropertyType.Diamond)));

    /// <summary>The program is started again. Presents and other offers may greet the player first.</summary>
    private static void ComeBack(GameRun game, double hours = 0)
    {
        game.Restart();
        game.Clock.Advance(TimeSpan.FromHours(hours));
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        game.Until("the player is in the game", static () => Global.GameStatus == GameStatus.Playing, seconds: 60);
    }

    private static List<PurchaseButton> Open(GameRun game, string offer, WinID window)
    {
        // Each look takes a reward or closes what is open, then gives the next window three
        // seconds to appear. The way is free only if nothing has come up in that time.
        game.Until("the way is free", () =>
        {
            if (game.TakeReward())
                return false;
            UIManager.Instance.CloseAllWinNotBottom();
            game.Seconds(3);
            return GameRun.HasPack(offer) && GameRun.CanTap && !RewardMgr.Instance.IsDisplayingReward && UIManager.Instance.GetTopWinID() == WinID.None;
        }, seconds: 90);
        game.OpenPack(offer);
        game.Until("it opens", () => UIManager.Instance.IsWinShowing(window) && GameStateMgr.Instance.InputEnabled, seconds: 20);
        game.Seconds(2.5f);
        // The index into this list is the place given in the test data. The buttons belong to this
        // window and session, so after a restart Open has to be called again.
        return UIManager.Instance.GetWinInstance(window)!.Node.GetAllInChildren<PurchaseButton>();
    }

    private static void Tap(GameRun game, PurchaseButton buy)
    {
        game.Tap(buy.Node);
        game.Until("the store asks", () => game.Sees(Question));
        game.Until("it says that this is a test", () => game.Sees("No real money"));
        game.Seconds(1);
    }

    /// <param name="place">The first package that costs money.</param>
    [Theory]
    [InlineData(DailyPackage.Id, WinID.DailyPackagePopup, 0)]
    [InlineData(MultiPay.Id, WinID.MultiPayPopup, 0)]
    [InlineData(ChoiceOfPacks.Id, WinID.ChooseOnePopup, 0)]
    [InlineData(HolidayPackage.Id, WinID.UIHolidayPackage, 1)]
    [InlineData(StagePack.Id, WinID.UIMultiStagePack, 0)]
    [InlineData(SixStagePack.Id, WinID.UISixStagePack, 0)]
    [InlineData(ThemePacks.Id, WinID.UIThemePack, 0)]
    public void ItIsPaidDeliveredAndShownOnce(string offer, WinID window, int place)
    {
        using var game = Start(offer);
        var buy = Open(game, offer, window)[place];
        Tap(game, buy);
        game.Tap(Question + "/Panel/Content/Cancel");
        game.Seconds(2);
        Assert.True(UIManager.Instance.IsWinShowing(window));

        // The program ends while the store asks.
        Tap(game, buy);
        ComeBack(game);
        // A question that was left open when the program ended must not count as a payment.
        Assert.Equal(0, Paid(game));

        // The answer to the payment is lost, and the window closes before the goods are there.
        Tap(game, Open(game, offer, window)[place]);
        // Set while the question is open, so it meets the delivery of this purchase and not an
        // earlier request.
        game.Faults.Set((int)CMD.PayDeliveryCallBackReq, new Fault(FaultKind.LoseAnswer), times: 1);
        game.Tap(Question + "/Panel/Content/Confirm");
        game.Seconds(1);
        // The server has booked the payment although the client has no answer yet.
        Assert.Equal(1, Paid(game));
        UIManager.Instance.CloseAllWinNotBottom();
        game.TakeRewards();
        // After the goods are taken, ten seconds pass in which they must not be shown a second
        // time.
        for (int i = 0; i < 10; i++)
        {
            game.Seconds(1);
            Assert.False(RewardMgr.Instance.IsDisplayingReward);
        }
        Assert.Equal(1, Paid(game));
        // Whatever was repeated on the way, the client must end with the amounts that the server
        // holds.
        game.Until("both sides agree", () => (Global.UserData.Money.Value, Global.UserData.Energy.Value, Global.UserData.Diamond.Value), Held(game));
    }

    /// <summary>The store's question was answered a little too late: nothing else is said or waited for.</summary>
    [Theory]
    [InlineData(HolidayPackage.Id, WinID.UIHolidayPackage, 1)]
    [InlineData(StagePack.Id, WinID.UIMultiStagePack, 0)]
    [InlineData(SixStagePack.Id, WinID.UISixStagePack, 0)]
    public void WhatIsPaidAfterTheEndComesAtOnce(string offer, WinID window, int place)
    {
        using var game = Start(offer);
        Tap(game, Open(game, offer, window)[place]);
        // The offer ends on both sides while the question is open: here in the server's event,
        // then in the client's own data.
        game.Server.Change(Global.UserData.Uid, player => Events.Running(player, offer)!.Until = player.World.Now);
        ActivityCenterMgr.Instance.GetActivityData(offer)!.SetEndTimestamp(Global.UserData.ServerTime);
        game.Seconds(4);
        game.Tap(Question + "/Panel/Content/Confirm");
        // Three seconds and no more, so goods that come only after a long wait for a repeated
        // request fail the test.
        game.Until("the goods can be taken", static () => RewardMgr.Instance.IsDisplayingReward && GameStateMgr.Instance.InputEnabled, seconds: 3);
        Assert.False(game.Sees(Language.GetText("ERROR.8000")));
    }

    /// <summary>One offer greets the player each day, and none of the last ones.</summary>
    [Fact]
    public void EveryDayBringsAnotherOffer()
    {
        string[] offers = [DailyPackage.Id, ChoiceOfPacks.Id, HolidayPackage.Id, StagePack.Id, SixStagePack.Id];
        WinID[] windows = [WinID.DailyPackagePopup, WinID.ChooseOnePopup, WinID.UIHolidayPackage, WinID.UIMultiStagePack, WinID.UISixStagePack];
        using var game = Start(offers);
        var seen = new HashSet<WinID>();
        for (int day = 1; day <= 3; day++)
        {
            // PutAside returns false on every call: it is there for its effect, clearing the way
            // while no offer shows, and only an offer ends the wait.
            game.Until("an offer greets the player", () => Array.Exists(windows, static window => UIManager.Instance.IsWinShowing(window)) || PutAside(game), seconds: 90);
            var shown = Array.Find(windows, static window => UIManager.Instance.IsWinShowing(window));
            // Add returns false for a window that was seen on an earlier day, which makes a
            // repeated offer fail.
            Assert.True(seen.Add(shown), $"{shown} came twice");
            game.Seconds(2);
            game.SavePicture($"offer-login-{shown}");
            UIManager.Instance.CloseAllWinNotBottom();
            game.Seconds(15);
            Assert.DoesNotContain(windows, static window => UIManager.Instance.IsWinShowing(window));
            // Started again on the same day, the game must not greet the player with an offer once
            // more. Only the 24 hours at the end of the round bring the next one.
            ComeBack(game);
            game.Seconds(30);
            Assert.DoesNotContain(windows, static window => UIManager.Instance.IsWinShowing(window));
            ComeBack(game, hours: 24);
        }
    }

    /// <summary>What greets the player before the offers.</summary>
    private static bool PutAside(GameRun game)
    {
        if (!game.TakeReward() && UIManager.Instance.GetTopWinID() != WinID.None && GameStateMgr.Instance.InputEnabled)
            UIManager.Instance.CloseAllWinNotBottom();
        // The pause lies inside the condition, so a closed window has time to go before the next
        // look.
        game.Seconds(1);
        return false;
    }

    /// <summary>Each offer has its hours, counted here from noon on.</summary>
    [Theory]
    [InlineData(HolidayPackage.Id, WinID.UIHolidayPackage, 6.2, "165")]
    [InlineData(StagePack.Id, WinID.UIMultiStagePack, 23.2, "90")]
    [InlineData(SixStagePack.Id, WinID.UISixStagePack, 30.2, "75")]
    public void ABetterPackSaysSoOnItsWindow(string offer, WinID window, double hours, string energy)
    {
        using var game = Start(offer);
        // Counted from noon, 6.2 hours lead to 18:12, 23.2 to 11:12 on the next day and 30.2 to
        // 18:12 on the next day.
        ComeBack(game, hours);
        Open(game, offer, window);
        game.SavePicture("offer-better-" + offer);
        Assert.True(game.Sees("Bonus/Tag"), "the window does not say it");
        // The tag alone is not enough: the larger amount of energy must be on the window too, for
        // example 165 for the holiday offer.
        Assert.True(game.Sees(energy), "the window shows the usual goods");
    }
}
