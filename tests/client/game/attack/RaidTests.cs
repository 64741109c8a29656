/*
 * Plays a won raid through the client, from the thief's arrival to the return to the wheel, with
 * and without faults on the steal request. AtTheIslands starts the run and waits for the bubbles;
 * KingsSlot asks the server where the cash king is, so a test can hit or miss him on purpose. When
 * a request fails, the bubbles leave and come back for another choice, and after three failures
 * the client goes back to the wheel. The server may have paid although its answer was lost, so
 * several tests compare its money with what the client shows.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>From a spin that lands on a raid back to the wheel, whatever the server does.</summary>
public sealed class RaidTests
{
    private const string Path = "userweapon/steal";

    private static BattleRun AtTheIslands(int bet = 1)
    {
        var run = new BattleRun(WheelResultType.Steal, bet);
        WaitForBubbles(run);
        return run;
    }

    /// <summary>
    /// Slot2 is the last bubble to appear, so once it is seen the others can be tapped too.
    /// </summary>
    private static void WaitForBubbles(BattleRun run)
    {
        run.Game.Until("the last bubble is there", () => run.Game.Sees("Slot2/Button"), seconds: 40);
        run.Game.Seconds(1);
    }

    /// <summary>
    /// The place of the king among the targets is the number of his slot on the screen, which is
    /// what lets a test tap him by name.
    /// </summary>
    private static int KingsSlot(BattleRun run) =>
        run.OnServer(static player => player.Record<RaidRecord>().Targets.IndexOf(player.Record<CashKingRecord>().Uid));

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1)]
    public void ARaidPaysAndLeadsBackToTheWheel(bool findsKing, int bet)
    {
        string name = findsKing ? "raid-king" : "raid";
        using var run = new BattleRun(WheelResultType.Steal, bet);
        run.Game.Until("the thief comes", () => run.Game.Sees("Thief"), seconds: 40);
        run.Pictures(name + "-thief", .3f, .7f, 1.1f, 1.5f, 1.9f, 2.3f, 2.6f, 3, 3.4f);
        WaitForBubbles(run);
        run.Pictures(name + "-choose", 0);
        run.Game.Check("the night has its own music", static () => AudioPlayer.Instance.MusicHeard, "Assets/Audio/Music/NightRaid");
        // Without the king the next slot is taken, going round after the last: with the king in 2,
        // (2 + 1) % 3 gives 0.
        int slot = (KingsSlot(run) + (findsKing ? 0 : 1)) % 3;
        run.Game.Tap($"Slot{slot}/Button");
        run.Pictures(name + "-reveal", .3f, .8f, 1.2f, 1.6f, 2.4f);
        if (findsKing)
            run.Game.Until("it is celebrated", () => run.Game.Sees("Jubilee/Light"));
        run.Pictures(name + "-told", .6f, 1, 1.4f, 2, 2.6f, 3.2f, 3.8f);
        run.Game.Until("the result is told", static () => UIManager.Instance.IsWinShowing(WinID.UIStealAttackResultPanel), seconds: 10);
        run.Pictures(name + "-payoff", 0, .1f, .2f, .4f, .6f, .8f, 1, 1.2f, 1.4f, 1.8f);
        run.Pictures(name + "-result", 0);
        // No real start has the time double.MinValue, so the sound must not have been started by
        // now, even when the king was found and celebrated.
        run.Game.Check("one fanfare is enough", static () => AudioPlayer.Instance.LastStart(AudioNames.Jubilee), double.MinValue);
        run.Game.Tap("Confirm");
        run.Pictures(name + "-exit", .5f, 1, 1.5f, 2);
        run.BackAtTheWheel();
        run.Game.Check("the day's music is back", static () => AudioPlayer.Instance.MusicHeard, AudioNames.GameBackground);
        run.Game.CheckLog();
    }

    [Theory]
    [InlineData(FaultKind.Refuse)]
    [InlineData(FaultKind.Ignore)]
    public void AfterAFailureThePlayerChoosesAgain(FaultKind kind)
    {
        using var run = AtTheIslands();
        // A request that times out is sent once more.
        run.Game.Faults.Set(Path, new Fault(kind, 500), times: kind == FaultKind.Ignore ? 2 : 1);
        // The island itself, beside its bubble.
        run.Game.Tap(EngineRun.PlaceOf(run.Game.Get("Slot0/Container")) - new Vec2(100, 50));
        // The old bubbles have to be gone first; otherwise WaitForBubbles would be content with
        // them and the next tap would come too early.
        run.Game.Until("the bubbles leave", () => !run.Game.Sees("Slot2/Button"));
        WaitForBubbles(run);
        run.Game.Tap("Slot0/Button");
        run.BackAtTheWheel();
        Assert.True(Global.UserData.Money.Value > 1_000_000);
    }

    [Fact]
    public void ARaidThatIsAlwaysRefusedWaitsForTheNextLogin()
    {
        using var run = AtTheIslands();
        run.Game.Faults.Refuse(Path, 500);
        // Two refusals bring the bubbles back; after the third the client gives up, so
        // BackAtTheWheel needs no further tap. The second after each tap gives the old bubbles
        // time to leave.
        for (int i = 0; i < 3; i++)
        {
            WaitForBubbles(run);
            run.Game.Tap("Slot1/Button");
            run.Game.Seconds(1);
        }
        run.BackAtTheWheel();
        Assert.Equal(1_000_000, Global.UserData.Money.Value);

        run.Game.Faults.Clear();
        run.Game.LogOut();
        run.Game.LogIn();
        // The raid was not paid, so the server still holds it open and it comes back without a
        // spin.
        WaitForBubbles(run);
        run.Game.Tap("Slot1/Button");
        run.BackAtTheWheel();
        Assert.True(Global.UserData.Money.Value > 1_000_000);
    }

    /// <summary>What the first tap has won is what the second one shows.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARaidThatNobodyHeardOfTellsWhatItHasPaid(bool findsKing)
    {
        using var run = AtTheIslands();
        // Any slot but the king's will do as the other; the remainder keeps it between 0 and 2.
        int king = KingsSlot(run), other = (king + 1) % 3;
        // Covers the first try and its repetition, so the client gives up on this tap although the
        // server has already paid for it.
        run.Game.Faults.Set(Path, new Fault(FaultKind.LoseAnswer), times: 2);
        run.Game.Tap($"Slot{(findsKing ? king : other)}/Button");
        run.Game.Until("the bubbles leave", () => !run.Game.Sees("Slot2/Button"));
        WaitForBubbles(run);
        // Must be read before the second tap: the gain over the starting 1,000,000 is then what
        // the first tap alone has won.
        long won = run.OnServer(static player => player.Amount(PropertyType.Money)) - 1_000_000;
        run.Game.Tap($"Slot{(findsKing ? other : king)}/Button");
        run.Game.Until("the result is told", static () => UIManager.Instance.IsWinShowing(WinID.UIStealAttackResultPanel), seconds: 20);
        run.Game.Seconds(1);
        // The second tap goes to a different kind of target, so showing that one's sum would give
        // another number than the one paid.
        Assert.Contains(run.Game.VisibleTexts(), text => text.Contains("You", StringComparison.Ordinal) && text.Contains(StringUtils.FormatNumberWithSplit(won), StringComparison.Ordinal));
        run.BackAtTheWheel();
    }

    [Fact]
    public void AfterARaidThatWasGivenUpTheNextOneIsANewOne()
    {
        using var run = AtTheIslands();
        // All three taps lose their answers, so the client gives up a raid that the server has
        // already settled.
        run.Game.Faults.Set(Path, new Fault(FaultKind.LoseAnswer));
        for (int i = 0; i < 3; i++)
        {
            WaitForBubbles(run);
            run.Game.Tap("Slot1/Button");
            run.Game.Seconds(1);
        }
        run.BackAtTheWheel();
        run.Game.Faults.Clear();
        // The money is read after the old raid and before the new spin, so only the new raid can
        // lift it above this sum.
        long before = run.OnServer(static player =>
        {
            player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, WheelResultType.Steal);
            return player.Amount(PropertyType.Money);
        });
        run.Game.Tap("PointerHandle");
        WaitForBubbles(run);
        run.Game.Tap("Slot1/Button");
        run.BackAtTheWheel();
        // The server's record must be closed again; a bet left in it would mean that a raid is
        // still open.
        Assert.Equal(0, run.OnServer(static player => player.Record<RaidRecord>().Bet));
        Assert.True(Global.UserData.Money.Value > before);
    }
}
