/*
 * Plays the running client through the offers that come up when energy or coins run short, and
 * checks which panel appears, when, and what is paid. Start logs a player in with the gift box
 * event running, RunOut taps the wheel until the expected offer is ready, and Pay answers the
 * store's question. Orders reads the paid count from the server, so a purchase is judged by both
 * sides. The tests wait for IsActOnline before they cause a shortage of energy or coins that the
 * box should answer.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>A small pack that helps the moment something is missing.</summary>
public sealed class QuickGiftBoxTests
{
    private const string Panel = "QuickGiftBoxPanel", Buy = Panel + "/BuyBtn", Question = "UICommonDialogSnout";

    private static GameRun Start(params string[] others) => Start(energy: 0, others);

    /// <summary>
    /// Append puts the box after the others, so Start() begins one event and Start(SeasonPass.Id,
    /// HolidayPackage.Id) begins three.
    /// </summary>
    private static GameRun Start(int energy, params string[] others) => GameRun.LoggedIn(energy, equip: player =>
    {
        player.Record<IslandRecord>().Id = 3;
        foreach (string id in others.Append(QuickGiftBox.Id))
            Events.Start(player, id, 86400);
    });

    /// <summary>
    /// Works only for a player without energy, since the tap must lead to an offer and not to a
    /// spin. The caller names the offer, because a second shortage brings a different one.
    /// </summary>
    private static void RunOut(GameRun game, string offer)
    {
        game.Until("the wheel can be tapped", static () => GameRun.CanTap);
        game.Seconds(1);
        game.Tap("PointerHandle");
        game.Until("something is offered", () => game.Sees(offer), seconds: 20);
        // Seeing the panel is not enough: until loading is over and input is enabled, the caller's
        // next tap could be lost.
        game.Until("with its price", () => UILoading.Instance == null && GameStateMgr.Instance.InputEnabled);
        game.Seconds(1.5f);
    }

    /// <summary>
    /// Needs the open gift box panel. The answer is the name of the button's node, "Cancel" or
    /// "Confirm"; rewards are left to the caller.
    /// </summary>
    private static void Pay(GameRun game, string answer)
    {
        game.Tap(Buy);
        game.Until("the store asks", () => game.Sees(Question));
        game.Seconds(1);
        game.Tap($"{Question}/Panel/Content/{answer}");
        game.Seconds(1);
    }

    /// <summary>
    /// Change hands back what the function returns, so this reads the server's record and not what
    /// the client believes.
    /// </summary>
    private static int Orders(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Record<OrdersRecord>().Paid);

    [Fact]
    public void ItComesBeforeTheShopAndIsSoldOnce()
    {
        using var game = Start();
        game.Until("the shop is open", static () => PurchaseMgr.Instance.CurService != null);
        game.Until("the offers are known", QuickGiftBoxMgr.Instance.IsActOnline);
        RunOut(game, Panel);
        game.SavePicture("gift-box");
        Pay(game, "Cancel");
        // Cancelling leaves the panel open, which is why it has to be closed by its own button
        // next.
        Assert.True(game.Sees(Panel));
        game.Tap(Panel + "/CloseBtn");
        game.Seconds(2);
        // The plain shop has its turn.
        RunOut(game, "QuickStorePopup");
        game.Tap("QuickStorePopup/CloseButton");
        game.Seconds(2);

        // The program ends while the question is open: nothing is paid, the box is still there.
        game.OpenPack(QuickGiftBox.Id);
        game.Until("the box is there", () => game.Sees(Buy) && UILoading.Instance == null);
        game.Seconds(1);
        // Pay is not used here, because the run must break off after the question and before any
        // answer.
        game.Tap(Buy);
        game.Until("the store asks", () => game.Sees(Question));
        game.Restart();
        game.LogIn();
        Assert.Equal(0, Orders(game));
        game.Until("the box is still open", static () => GameRun.HasPack(QuickGiftBox.Id), seconds: 20);
        game.OpenPack(QuickGiftBox.Id);
        game.Until("the box is there", () => game.Sees(Buy) && UILoading.Instance == null);
        game.Seconds(1);
        Pay(game, "Confirm");
        game.TakeRewards();
        game.Until("the box has gone", () => !game.Sees(Panel) && !GameRun.HasPack(QuickGiftBox.Id));
        // One order after a cancelled, an abandoned and a confirmed try. Energy began at 0, so 80
        // is the content of a single box.
        Assert.Equal((1, 80L), (Orders(game), Global.UserData.Energy.Value));
        game.CheckLog();
    }

    /// <summary>The gold pass is offered behind a closed store, and packs open by themselves.</summary>
    [Fact]
    public void OneOfferIsEnough()
    {
        using var game = Start(SeasonPass.Id, HolidayPackage.Id);
        game.Until("the offers are known", QuickGiftBoxMgr.Instance.IsActOnline);
        RunOut(game, Panel);
        game.Tap(Panel + "/CloseBtn");
        // Looking once a second catches a popup that opens and closes again within the minute, and
        // the message names the window and the second.
        for (int second = 0; second < 60; second++)
        {
            game.Seconds(1);
            Assert.False(PopupMgr.Instance.PopupActive, $"{UIManager.Instance.GetTopWinID()} after {second} s");
        }
        // The holiday pack is only put off, not dropped: it still has to open by itself
        // afterwards.
        game.Until("the pack has its turn", static () => UIManager.Instance.IsWinOpened(WinID.UIHolidayPackage), seconds: 90);
    }

    [Fact]
    public void WhoHasEnergyIsOfferedCoins()
    {
        using var game = Start(energy: 20);
        game.Until("the offers are known", QuickGiftBoxMgr.Instance.IsActOnline);
        game.Until("the wheel can be tapped", static () => GameRun.CanTap);
        // The shortage of coins is reported straight to the manager, so the test needs no spin or
        // building that would use them up.
        QuickStoreMgr.Instance.OnMoneyNotEnought(50_000);
        game.Until("it is offered", () => game.Sees(Panel));
        // The same panel serves both shortages, so only the product tells that coins are offered.
        Assert.Equal("quickCoins1", QuickGiftBoxMgr.Instance.Data!.ProductId);
    }

    /// <summary>A guide covers the screen: an offer over what it points at could neither be bought nor left.</summary>
    [Theory]
    [InlineData(true, Panel)]
    [InlineData(false, "QuickStorePopup")]
    public void AGuideThatHasJustBegunComesFirst(bool hasBox, string offer)
    {
        // Without the box the player is logged in directly, as Start would add the event; the
        // plain popup is then the expected offer.
        using var game = hasBox ? Start() : GameRun.LoggedIn(energy: 0);
        if (hasBox)
            game.Until("the offers are known", QuickGiftBoxMgr.Instance.IsActOnline);
        game.Until("the wheel can be tapped", static () => GameRun.CanTap);
        // The guide must be running before the shortage is reported, or the offer could open
        // first.
        GuideMgr.Instance.ActiveGuide(GuideID.Spin);
        game.Until("the guide has begun", static () => GuideMgr.Instance.IsGuiding());
        QuickStoreMgr.Instance.OnEnergyNotEnought(1);
        // That something does not appear can only be judged after a wait; checked at once, the
        // assertion would pass for an offer that is merely slow.
        game.Seconds(4);
        Assert.False(game.Sees(offer));
        GuideMgr.Instance.ExitCurrentGuide();
        // The shortage is not reported again, so this passes only if the offer was kept waiting
        // and not thrown away.
        game.Until("now it is offered", () => game.Sees(offer));
    }

    /// <summary>Either at once, or at the next start for a player who leaves while paying.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GoodsThatComeLateComeOnce(bool leaves)
    {
        using var game = Start();
        game.Until("the offers are known", QuickGiftBoxMgr.Instance.IsActOnline);
        RunOut(game, Panel);
        // Set before paying, so that the first delivery answer is the one that gets lost; later
        // ones come through.
        game.Faults.Set((int)CMD.PayDeliveryCallBackReq, new Fault(FaultKind.LoseAnswer), times: 1);
        Pay(game, "Confirm");
        if (leaves)
        {
            // The server has already counted the order, although the client has not heard of its
            // goods.
            Assert.Equal(1, Orders(game));
            game.Restart();
            // The login is done by hand, because the late goods are expected to show up during it.
            game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
            game.Seconds(1);
            game.Tap("BtnGuest");
            game.Until("the goods are shown", static () => RewardMgr.Instance is { IsDisplayingReward: true }, seconds: 90);
            game.Seconds(2);
            game.SavePicture("gift-box-late");
        }
        game.TakeRewards();
        game.Until("the box has gone", () => !game.Sees(Panel) && !GameRun.HasPack(QuickGiftBox.Id));
        // Leaves time for a second delivery to show itself before the next line rules it out.
        game.Seconds(leaves ? 10 : 5);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
        // A second delivery would make 160. The shown value is compared too, since it is kept
        // apart from the real one.
        Assert.Equal((1, 80L, 80L), (Orders(game), Global.UserData.Energy.Value, Global.UserData.Energy.ValueOnShow));
    }
}
