/*
 * Logs a player in with a wheel event and three further events running, holds the pointer handle
 * until the wheel spins by itself, and waits for enough results. PlayAlong is called from inside
 * the waiting conditions, so battles and windows are dealt with while the test waits. The auto
 * mode is then broken off and animations and rewards run out. After that the server's counts are
 * compared with the client's, since the two may still differ while points are being added.
 */
using System.Globalization;
using Snoutkin.Engine;
using Snoutkin.Server;
using Xunit.Abstractions;

namespace Snoutkin.Client.Tests;

/// <summary>Everything that takes points from the wheel runs at once, while the wheel spins by itself.</summary>
public sealed class EventEveningTests(ITestOutputHelper output)
{
    private const long Day = 86400;

    /// <summary>
    /// Raised by the OnWheelRotateFinish listener and read by the condition that ends the spinning;
    /// xUnit builds a new instance for each case, so it starts at zero.
    /// </summary>
    private int _results;

    /// <summary>Windows that come by themselves and wait for the player.</summary>
    private static readonly string[] s_closing =
        ["UITournamentRankPanel/Panel/CloseButton", "SnoutkinBankPopup/Panel/CloseButton"];

    /// <summary>Hundreds when it is started by hand with SPINS=300.</summary>
    private static int Count(int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable("SPINS"), NumberStyles.None, CultureInfo.InvariantCulture, out int count) ? count : usual;

    private static void PlayAlong(GameRun game)
    {
        BattleRun.PlayAlong(game);
        // Looks for a window on one frame in 45, and leaves the screen alone while input is off or
        // a reward is on display.
        if (GameTime.Frame % 45 != 0 || !GameStateMgr.Instance.InputEnabled || RewardMgr.Instance.IsDisplayingReward)
            return;
        if (s_closing.FirstOrDefault(game.Sees) is { } button)
            game.Tap(button);
    }

    [Theory]
    [InlineData(WheelEvent.Id, WheelEvent.Everything)]
    [InlineData(WheelScore.Id, WheelScore.Sid)]
    public void TheWheelSpinsOnThroughAllGains(string wheelEvent, int sid)
    {
        int count = Count(20);
        // Energy grows with the number of spins: the usual 20 give 400 + 200 = 600.
        using var game = GameRun.LoggedIn(energy: 400 + count * 10, bet: 3, equip: player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, wheelEvent, 30 * Day, sid);
            foreach (string id in (string[])[StarCompetition.Id, Bank.Id, Accumulation.Id])
                Events.Start(player, id, 30 * Day);
        });
        EventCenter.AddListener(EventNames.OnWheelRotateFinish, _ => _results++);
        game.Until("the wheel is free", () => { PlayAlong(game); return BattleRun.IsAtTheWheel; }, seconds: 60);
        var button = EngineRun.PlaceOf(Stage.Root.FindDeep("PointerHandle")!);
        // The handle is held for a second instead of tapped; the assertion after the release
        // relies on this switching the auto mode on.
        game.Press(button);
        game.Seconds(1);
        game.Release(button);
        Assert.True(WheelMgr.Instance.IsWheelModeAuto());
        game.Until("the spins", () => { PlayAlong(game); return _results >= count; }, seconds: count * 60);
        WheelMgr.Instance.BreakAutoSpin();
        game.Until("all has come to rest", () =>
        {
            PlayAlong(game);
            return BattleRun.IsAtTheWheel && !TournamentMgr.Instance.isAddScore && !ActWheelEventMgr.Instance.IsActWheelEventAnimation
                && !UIManager.Instance.IsWinOpened(WinID.UIWheelEventPassStage) && !RewardMgr.Instance.IsPlayingReward;
        }, seconds: 120);
        game.Seconds(5);

        (long score, long stars, long energy) = game.Server.Change(Global.UserData.Uid, player => (wheelEvent == WheelEvent.Id ? WheelEvent.Progress(player).Score : WheelScore.Progress(player).Score,
            player.Record<StarCompetitionRecord>().Score, player.Amount(PropertyType.Energy)));
        output.WriteLine($"{_results} spins: event {score}, race {stars}, bank {SnoutkinBankMgr.Instance.AddEnergy}, energy {energy}");
        Assert.Equal(score, wheelEvent == WheelEvent.Id ? ActWheelEventMgr.Instance.GetActWheelEventData().GetCumulateScore() : NewWheelEventMgr.Instance.newWheelEventData!.Score);
        Assert.Equal(stars, TournamentMgr.Instance.TData.StageData.Current);
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Record<BankRecord>().Energy), SnoutkinBankMgr.Instance.AddEnergy);
        // ValueOnShow is the number on display, so a counter that has not caught up with the
        // server fails here too.
        Assert.Equal(energy, Global.UserData.Energy.ValueOnShow);
        game.CheckLog();
    }
}
