/*
 * Tests the bank from both ends: a mark on the wheel event's bar puts energy into it, and paying
 * takes the energy out. WithBank prepares the player on the server, then each test works the
 * screen with taps and waits for the client to follow. The amounts are read from the client's
 * managers, and in the first test from the server's record too.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The bank that fills while an event's bar grows.</summary>
public sealed class BankTests
{
    private const long Day = 86400;

    private static SnoutkinBankData Data => SnoutkinBankMgr.Instance.Data!;

    /// <summary>
    /// Both events must run, since the bank is fed by marks on the wheel event's bar. The next spin
    /// is fixed to land on energy. equip comes last, so a test can override what is set here.
    /// </summary>
    private static GameRun WithBank(Action<Player>? equip = null) => GameRun.LoggedIn(energy: 200, bet: 3, equip: player =>
    {
        player.Record<IslandRecord>().Id = 2;
        Events.Start(player, WheelEvent.Id, Day, WheelEvent.Everything);
        Events.Start(player, Bank.Id, Day);
        player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Energy);
        equip?.Invoke(player);
    });

    /// <summary>
    /// A tap must be possible, the wheel button enabled and the wheel at rest; a press before that
    /// could be lost.
    /// </summary>
    private static bool IsReady => GameRun.CanTap && GameStateMgr.Instance.WheelButonEnabled && !WheelMgr.Instance.IsInSpin;

    [Fact]
    public void AMarkOnTheBarFillsTheBank()
    {
        using var game = WithBank();
        game.Until("the mark is on the bar", () => game.Find("Marks/Mark") != null);
        game.Seconds(4);
        game.SavePicture("bank-marks");
        game.Until("the button can be pressed", static () => IsReady);
        game.Tap("PointerHandle");
        game.Until("the bank explains itself", static () => UIManager.Instance.IsWinOpened(WinID.SnoutkinBankPopup), seconds: 30);
        game.Seconds(2);
        game.SavePicture("bank-first");
        game.Tap("SnoutkinBankPopup/Panel/CloseButton");
        game.Seconds(1.2f);
        game.SavePicture("bank-flight");
        game.Until("the wheel is free", static () => IsReady, seconds: 60);
        Assert.Equal(6, SnoutkinBankMgr.Instance.AddEnergy);
        Assert.Equal(1, ActWheelEventMgr.Instance.GetActWheelEventData().GetCurStage());
        // The server's record must hold the same 6 as the client, or the bank would show energy
        // that cannot be paid out.
        Assert.Equal(6, game.Server.Change(Global.UserData.Uid, static player => player.Record<BankRecord>().Energy));
        game.CheckLog();
    }

    /// <summary>
    /// Opening the bank by its entrance before the first spin replaces the explanation. The test
    /// never closes a window after the spin, so one that opened by itself would keep IsReady false
    /// and the last wait would run out.
    /// </summary>
    [Fact]
    public void WhoHasLookedIntoTheBankNeedsNoExplanation()
    {
        using var game = WithBank();
        game.Until("the mark is on the bar", () => game.Find("Marks/Mark") != null);
        game.Seconds(4);
        game.Tap("snoutkinBank/Panel/Button");
        game.Until("the bank is open", () => game.Sees("SnoutkinBankPopup/Panel/CloseButton"));
        game.Seconds(1);
        game.Tap("SnoutkinBankPopup/Panel/CloseButton");
        game.Until("the button can be pressed", static () => IsReady);
        game.Seconds(1);
        game.Tap("PointerHandle");
        game.Until("the mark has fed the pig", static () => SnoutkinBankMgr.Instance.AddEnergy, 6, seconds: 30);
        game.Until("and nothing had to be closed", static () => IsReady, seconds: 30);
        game.CheckLog();
    }

    [Fact]
    public void WhoeverPaysHasItAll()
    {
        // The player logs in with 200 energy and the bank already holds 120, so the purchase has
        // to end at 320.
        using var game = WithBank(static player =>
        {
            var record = player.Record<BankRecord>();
            (record.Run, record.Energy) = (2, 120);
        });
        game.Until("the entrance is there", () => game.Find("snoutkinBank/Panel/Button") != null);
        game.Seconds(3);
        game.Tap("snoutkinBank/Panel/Button");
        game.Until("the price is there", () => game.TextOf("SnoutkinBankPopup/Panel/Buy").Length > 0);
        game.Seconds(2);
        game.SavePicture("bank-popup");
        game.Tap("SnoutkinBankPopup/Panel/Buy");
        game.Until("the game asks first", () => game.Sees("UICommonDialogSnout/Panel/Content/Confirm"), seconds: 20);
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Until("it breaks", () => game.Sees("SnoutkinBankPopup/Panel/Content/Burst"), seconds: 30);
        game.Seconds(.8f);
        game.SavePicture("bank-burst");
        game.TakeRewards();
        game.Until("the energy is there", static () => Global.UserData.Energy.Value, 320L);
        game.Seconds(2);
        game.SavePicture("bank-broken");
        // One purchase is counted and nothing is left in the bank to be paid a second time.
        Assert.Equal((1L, 0L), (Data.BuyTimes, Data.RewardData.Total));
        game.CheckLog();
    }
}
