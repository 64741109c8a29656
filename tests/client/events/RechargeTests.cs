/*
 * Plays the gift ladder for purchases through the game's own windows, with a client and a server
 * together in one GameRun. Open logs a player in with the event started and a sum already counted
 * as spent, and Show jumps to the page and waits for the first claim button. The tests then tap,
 * disturb the server's answers and compare what the client displays (Shown) with what the server
 * holds (Purse). The last test checks only the arithmetic of the progress bar.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The ladder of gifts for what was bought.</summary>
public sealed class RechargeTests
{
    /// <summary>
    /// Steps count from 0. A closed page or a step beyond the ladder gives null instead of an
    /// exception, so a wait can poll this before the page exists.
    /// </summary>
    private static Node? Claim(GameRun game, int step) =>
        game.Find("UIActivityCenterPanel/Panel/Content/Custom")?.GetAllInChildren<ActivityCenter_RechargeItem>().ElementAtOrDefault(step)?.Node.Find("Claim");

    /// <summary>
    /// The sum is counted before the client has logged in, so the page shows the steps as reached
    /// from its first opening.
    /// </summary>
    private static GameRun Open(long cents, int seconds = 86400)
    {
        var game = GameRun.LoggedIn(coins: 0, equip: player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, Recharge.Id, seconds);
            Recharge.Count(player, cents);
        });
        game.Seconds(3);
        Show(game);
        return game;
    }

    /// <summary>
    /// The wait needs an active claim button on the first step, so this works only while the first
    /// gift is still to be taken.
    /// </summary>
    private static void Show(GameRun game)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.Recharge));
        game.Until("the ladder is there", () => Claim(game, 0) is { IsActive: true }, seconds: 30);
        game.Seconds(1);
    }

    private static (long, long, long) Purse(GameRun game) => game.Server.Change(Global.UserData.Uid, static player =>
        (player.Amount(PropertyType.Money), player.Amount(PropertyType.Energy), player.Amount(PropertyType.Diamond)));

    private static (long, long, long) Shown => (Global.UserData.Money.ValueOnShow, Global.UserData.Energy.ValueOnShow, Global.UserData.Diamond.ValueOnShow);

    [Fact]
    public void APurchaseReachesAStepThatPays()
    {
        // With nothing spent, the first button only leads to a dialog that opens the shop. After
        // the purchase the same button pays, which is why the test taps it twice.
        using var game = Open(cents: 0);
        game.SavePicture("recharge");
        game.Tap(Claim(game, 0)!);
        game.Until("the way to the shop is offered", static () => UIManager.Instance.IsWinShowing(WinID.UICommonDialogSnout));
        game.Seconds(1);
        game.SavePicture("recharge-how");
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Until("the diamonds are there", () => game.Sees("$1.99"), seconds: 20);
        game.Seconds(1);
        game.Tap(game.Get("StorePopup/Panel/Content/List").GetAllInChildren<StoreProductItemView>().First(static view => view.IsActiveAndEnabled).Node.Find("Container/BtnBuy")!);
        game.Seconds(1);
        game.Tap("PayExchConfirmDialog/Panel/Content/Confirm");
        game.Until("it says that it is a test", static () => UIManager.Instance.IsWinShowing(WinID.UICommonDialogSnout));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.TakeRewards();
        game.Until("the shop has closed", static () => !UIManager.Instance.IsWinOpened(WinID.StorePopup));
        game.Seconds(2);
        game.SavePicture("recharge-reached");
        game.Tap(Claim(game, 0)!);
        game.TakeRewards();
        game.Seconds(2);
        game.SavePicture("recharge-paid");
        // Item2 is the energy. The first gift is worth 30: AGiftIsGivenOnce sees 50 before it and
        // 80 after it.
        Assert.Equal(Purse(game), Shown);
        Assert.Equal(80, Shown.Item2);
        game.CheckLog();
    }

    /// <summary>Refused, lost and late: the gift is given once, and can be taken until it is.</summary>
    [Fact]
    public void AGiftIsGivenOnce()
    {
        // 1099 cents reach three steps. One gift is taken below, which leaves two for the letter
        // at the end.
        using var game = Open(cents: 1099);
        game.SavePicture("recharge-three");
        // A refused claim must leave both the energy and the button as they were, because the next
        // claim uses that same button.
        game.Server.Faults.Set("action/reward", new Fault(FaultKind.Refuse, 8000), times: 1);
        game.Tap(Claim(game, 0)!);
        game.Seconds(3);
        Assert.Equal(50, Shown.Item2);
        Assert.True(Claim(game, 0) is { IsActive: true });

        // The answer comes when the window has closed.
        game.Server.Faults.Set("action/reward", new Fault(FaultKind.Late, 3), times: 1);
        game.Tap(Claim(game, 0)!);
        game.Seconds(.5f);
        game.Tap("UIActivityCenterPanel/Panel/CloseButton");
        game.TakeRewards();
        // Purse is read once, as the wait begins, and Shown is then polled until it matches that
        // reading.
        game.Until("the counters agree", () => Shown, Purse(game));
        Assert.Equal(80, Shown.Item2);

        // The event ends with two gifts that nobody took.
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            // Moving the end to the present lets Settle treat the event as over. The second Settle
            // must add nothing: both open gifts come in one letter, so the count grows by exactly
            // 1.
            Events.Last(player, Recharge.Id)!.Until = player.World.Now;
            int letters = player.Record<MailsRecord>().Mails.Count;
            Events.Settle(player);
            Events.Settle(player);
            Assert.Equal(letters + 1, player.Record<MailsRecord>().Mails.Count);
        });
    }

    [Fact]
    public void TheLadderStandsAloneAlsoWhenItIsOpenedAgain()
    {
        using var game = Open(cents: 1099);
        game.Tap("UIActivityCenterPanel/Panel/CloseButton");
        game.Seconds(1);
        Show(game);
        Assert.False(game.Sees("UIActivityCenterPanel/Panel/Content/Detail"));
    }

    [Fact]
    public void AGiftWhoseAnswerWasLostIsTicked()
    {
        using var game = Open(cents: 1099);
        // The client loses two answers in a row, yet the button must end up inactive, so it has to
        // find out in some other way that the gift was given.
        game.Faults.Set("action/reward", new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap(Claim(game, 0)!);
        game.Until("the gift is ticked", () => Claim(game, 0) is { IsActive: false }, seconds: 60);
    }

    [Fact]
    public void AnEventThatHasEndedHasNoPage()
    {
        using var game = Open(cents: 1099, seconds: 60);
        // The pattern also matches null, so a hidden button and a vanished page both count. The
        // wait of 90 seconds outlasts the event's 60.
        game.Until("the ladder has gone", () => Claim(game, 0) is not { IsActive: true }, seconds: 90);
    }

    /// <summary>
    /// Three steps share the bar equally, and between two steps it grows evenly. 45 lies halfway
    /// from 30 to 60, so it gives 2/3 + 1/6 = 5/6. Below the first step the bar stays empty: 5
    /// gives 0, not 1/6.
    /// </summary>
    [Theory]
    [InlineData(5, 0)]
    [InlineData(10, 1 / 3f)]
    [InlineData(45, 5 / 6f)]
    [InlineData(60, 1)]
    public void TheBarFillsFromStepToStep(long total, float expected) =>
        Assert.Equal(expected, ActivityCenter_RechargeView.FillOf(total, [10, 30, 60]), 4);
}
