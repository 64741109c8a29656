/*
 * Buys goods through the store's own windows and compares what the client shows with what the
 * server holds. Start logs a player in with a given purse and waits for the goods, OpenStore jumps
 * to a tab, and Buy taps the button of one visible product. Purse reads the server and Shown the
 * client, in the same order of coins, energy and diamonds, so that the two can be compared
 * directly. Goods for diamonds need one confirmation; diamonds for money need a second one from
 * the test store.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Buying, in the running game.</summary>
public sealed class ShopTests
{
    /// <summary>
    /// The default of 50 energy is the middle number in the expected purses below.
    /// </summary>
    private static GameRun Start(long diamonds, long energy = 50)
    {
        var game = GameRun.LoggedIn(energy, equip: player => player.SetAmount(PropertyType.Diamond, diamonds));
        // While there is no service the pattern is simply false and the wait goes on.
        game.Until("the shop has its goods", static () => PurchaseMgr.Instance.CurService is { } shop && shop.IsExchangeListEnable(), seconds: 20);
        game.Seconds(2);
        return game;
    }

    private static void OpenStore(GameRun game, StoreTabType tab)
    {
        // Jump is a coroutine and does nothing until it is started.
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Store, JumpFormType.None, new StorePopupParams(tab, false, ["4", "0", "0"])));
        // The list can be there before its cells, so a buy button is waited for as well.
        game.Until("the goods are there", () => game.Sees("StorePopup/Panel/Content/List/Content") && game.Sees("Cell/Container/BtnBuy"));
        game.Seconds(1);
    }

    /// <summary>
    /// Hidden views are left out, so place counts from 0 among the goods on screen. With too few of
    /// them ElementAt throws, so the tab must have been filled before.
    /// </summary>
    private static void Buy(GameRun game, int place) =>
        game.Tap(game.Get("StorePopup/Panel/Content/List").GetAllInChildren<StoreProductItemView>().Where(static view => view.IsActiveAndEnabled).ElementAt(place).Node.Find("Container/BtnBuy")!);

    /// <summary>
    /// The order of the three amounts must stay that of Shown, or the comparisons of both would mix
    /// up currencies.
    /// </summary>
    private static (long, long, long) Purse(GameRun game) => game.Server.Change(Global.UserData.Uid, static player =>
        (player.Amount(PropertyType.Money), player.Amount(PropertyType.Energy), player.Amount(PropertyType.Diamond)));

    private static (long, long, long) Shown => (Global.UserData.Money.Value, Global.UserData.Energy.Value, Global.UserData.Diamond.Value);

    /// <summary>The player hears that it was bought, and has what the server says.</summary>
    [Theory]
    [InlineData(FaultKind.LoseAnswer, 0)]
    [InlineData(FaultKind.LoseAnswer, 4)]
    [InlineData(FaultKind.Garble, 0)]
    public void APurchaseWithoutAReadableAnswerCountsAllTheSame(FaultKind fault, int moreLost)
    {
        using var game = Start(diamonds: 60);
        OpenStore(game, StoreTabType.Money);
        // The server carries out the exchange, but its one answer is lost or garbled, so the
        // client has to find out by other means.
        game.Faults.Set((int)CMD.PayExchangeReq, new Fault(fault), times: 1);
        // With 4, the next four answers to props/getAll are spoilt too, so success may only be
        // reported after several tries.
        if (moreLost > 0)
            game.Faults.Set("props/getAll", new Fault(fault), moreLost);
        Buy(game, 0);
        game.Until("the game asks first", static () => UIManager.Instance.IsWinShowing(WinID.PayExchConfirmDialog));
        game.Seconds(1);
        game.Tap("PayExchConfirmDialog/Panel/Content/Confirm");
        game.Until("it is bought", () => game.Sees(Language.GetText("Purchasing.PurchaseSuccess")), seconds: 60);
        // 60 diamonds less 50 leave 10. Paying twice is impossible with this purse, and an unpaid
        // purchase would leave 60.
        Assert.Equal((1_700_000L, 50L, 10L), Purse(game));
        // The server's purse was checked first, so this shows that the client has caught up with
        // it.
        Assert.Equal(Purse(game), Shown);
    }

    [Fact]
    public void CoinsAreBoughtWithDiamondsAndDiamondsForShow()
    {
        using var game = Start(diamonds: 60);
        OpenStore(game, StoreTabType.Energy);
        // The ids of goods without a picture are joined into one text, so a failure names them; an
        // empty text means that none is missing.
        game.Check("all goods have their pictures", static () => string.Join(" ", PurchaseMgr.Instance.CurService!.GetAllProductList()
            .Where(static product => product.IsShowInStore && ProductLook.SpriteOf(product) == null).Select(static product => product.Pid)), "");
        game.SavePicture("shop-energy");
        // The tab is found by its place from the end: the fourth last holds the coins.
        game.Tap(game.Get("Panel/Content/Tabs").Children[^4]);
        game.Seconds(2);
        game.SavePicture("shop-coins");
        Buy(game, 0);
        game.Until("the game asks first", static () => UIManager.Instance.IsWinShowing(WinID.PayExchConfirmDialog));
        game.Seconds(1);
        game.SavePicture("shop-confirm");
        game.Tap("PayExchConfirmDialog/Panel/Content/Confirm");
        game.TakeRewards();
        game.Check("the coins are there", static () => Shown, (1_700_000L, 50L, 10L));
        game.Seconds(3);

        // Too few diamonds lead to where there are more.
        Buy(game, 0);
        // The 10 diamonds left do not pay for a second pack of 50, and the price in dollars shows
        // that the diamond goods are now on screen.
        game.Until("the diamonds are shown", () => game.Sees("$1.99"));
        game.Seconds(1);
        game.SavePicture("shop-diamonds");
        // The list has changed, so place 0 is now the first pack of diamonds and no longer coins.
        Buy(game, 0);
        game.Seconds(1);
        game.Tap("PayExchConfirmDialog/Panel/Content/Confirm");
        game.Until("it says that it is a test", static () => UIManager.Instance.IsWinShowing(WinID.UICommonDialogSnout));
        game.Seconds(1);
        game.SavePicture("shop-pay");
        game.Tap("UICommonDialogSnout/Panel/Content/Cancel");
        game.Seconds(2);
        // A cancelled payment must leave the 10 diamonds as they were.
        Assert.Equal(10, Global.UserData.Diamond.Value);
        Buy(game, 0);
        game.Seconds(1);
        game.Tap("PayExchConfirmDialog/Panel/Content/Confirm");
        game.Until("it asks again", static () => UIManager.Instance.IsWinShowing(WinID.UICommonDialogSnout));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.TakeRewards();
        // The pack holds 120 diamonds: 10 + 120 = 130.
        game.Check("the diamonds are there", static () => Shown.Item3, 130L);
        Assert.Equal(Purse(game), Shown);
        game.CheckLog();
    }

    /// <summary>Who can pay just one is not asked how many.</summary>
    [Fact]
    public void TheQuestionNamesTheThingAndItsPrice()
    {
        // 40 diamonds are the price of exactly one shield, so the plain question comes and not the
        // dialog for several.
        using var game = Start(diamonds: 40);
        OpenStore(game, StoreTabType.Prop);
        Buy(game, 0);
        game.Until("the game asks", static () => UIManager.Instance.IsWinShowing(WinID.PayExchConfirmDialog));
        game.Seconds(1);
        game.SavePicture("shop-confirm-thing");
        Assert.True(game.Sees("Mini shield ×1 for 40 diamonds?"));
    }

    [Fact]
    public void SeveralOfAThingAreBoughtAtOnceUnlessTheServerRefuses()
    {
        // Enough for more than one shield, which brings up the dialog that asks how many.
        using var game = Start(diamonds: 500);
        OpenStore(game, StoreTabType.Prop);
        game.SavePicture("shop-props");
        Buy(game, 0);
        game.Until("the game asks how many", static () => UIManager.Instance.IsWinShowing(WinID.BuyMultipleDialog));
        game.Seconds(1);
        // The dialog begins at one, so two taps make three.
        game.Tap("BuyMultipleDialog/Panel/Content/Plus");
        game.Tap("BuyMultipleDialog/Panel/Content/Plus");
        game.SavePicture("shop-several");
        // The refusal is set only now, with the dialog open, so that it meets the purchase itself.
        game.Server.Faults.Refuse((int)CMD.PayExchangeReq, 155012);
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.Seconds(3);
        // Nothing was paid, and the dialog is still open: the next tap on Buy does not open it
        // again.
        Assert.Equal(500, Global.UserData.Diamond.Value);
        game.Server.Faults.Clear();
        game.Tap("BuyMultipleDialog/Panel/Content/Buy");
        game.TakeRewards();
        // Three shields at 40 cost 120, and 500 - 120 = 380.
        game.Check("three of them", static () => (Global.UserData.MiniShield.Value, Global.UserData.Diamond.Value), (3L, 380L));
    }

    [Fact]
    public void WhoHasNoEnergyIsOfferedSomeAndCanSpin()
    {
        // Without energy the tap on the wheel brings the offer instead of a spin.
        using var game = Start(diamonds: 100, energy: 0);
        game.Tap("PointerHandle");
        game.Until("energy is offered", static () => UIManager.Instance.IsWinShowing(WinID.QuickStorePopup), seconds: 20);
        game.Seconds(2);
        game.SavePicture("shop-quick");
        game.Tap("QuickStorePopup/Panel/Content/Product/Buy");
        game.Seconds(1);
        game.Tap("PayExchConfirmDialog/Panel/Content/Confirm");
        game.TakeRewards();
        game.Seconds(2);
        // The popup has to close by itself after the purchase, or it would cover the wheel.
        Assert.False(UIManager.Instance.IsWinShowing(WinID.QuickStorePopup));
        game.Check("energy", static () => Shown.Item2, 30L);
        game.Tap("PointerHandle");
        // Falling below the 30 just bought proves that the new energy can be spent.
        game.Until("the wheel turns", static () => Global.UserData.Energy.Value < 30);
    }

    [Fact]
    public void CoinsOfTheClansEventAreAsManyAsTheDialogSays()
    {
        using var game = GameRun.LoggedIn(equip: static player => player.Record<IslandRecord>().Id = 8);
        ProductItemData? coins = null;
        // The product arrives through the callback, so coins stays null until the client has found
        // it.
        CoroutineProxy.Start(PurchaseMgr.Instance.GetProductItemByProductId("clanEventCoins", found => coins = found));
        game.Until("it is sold", () => coins != null, seconds: 30);
        // The server's own scaling gives the expected number, so both sides must agree on what
        // 3,000,000 becomes for this player.
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => Coins.Scale(player, 3_000_000)), coins!.Num);
        UIManager.Open(WinID.BuyMultipleDialog, new BuyMultipleDialogParams(coins, ["4", "0", "0"]));
        // The fixed text also pins the amount and its short form, which the comparison above would
        // not notice if both sides were wrong alike.
        game.Until("the dialog says so", () => game.Sees("10.6M"));
    }
}
