/*
 * Plays three visits of one player, entered after 11, 4 and 6 hours away, and saves pictures on
 * the way. Morning, Noon and Evening share one DayRun and run in that order, so each starts from
 * what the visit before left behind. The log is checked last, so that it covers the whole day.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Morning, noon and evening of a player, with pictures to look at: presents, spins, a battle, every door of the main screen, a building.</summary>
public sealed class WholeDayTests
{
    [Theory]
    [InlineData(2)]
    [InlineData(8)]
    [InlineData(15)]
    [InlineData(30)]
    public void NothingStandsInTheWay(int island)
    {
        using var day = new DayRun(island);
        for (int spin = 0; spin < 2; spin++)
            day.Spin();
        day.Game.Seconds(15);
        day.UntilFree();

        day.ComeBack(hours: 11);
        Morning(day);
        day.ComeBack(hours: 4);
        Noon(day);
        day.ComeBack(hours: 6);
        Evening(day);
        day.Game.CheckLog();
    }

    private static void Morning(DayRun day)
    {
        day.Game.Seconds(1.5f);
        day.Picture("1-arrival");
        day.Spin();
        day.Game.Seconds(4.5f);
        day.Picture("2-spun");
        day.UntilFree();
        // A pause: now the news may come.
        day.Game.Seconds(5);
        day.Picture("3-pause");
        day.UntilFree();
        Build(day);
    }

    private static void Build(DayRun day)
    {
        day.UntilRested();
        day.Game.Tap("SwitchToWheelButton");
        day.Game.Until("the island is in the middle", static () => GameSceneController.Instance.CurrentSceneType == GameSceneType.Island);
        day.Game.Seconds(1);
        day.Picture("4-island");
        day.Game.Tap("UIBuildButton/Button");
        day.Game.Seconds(1.5f);
        day.Picture("5-build");
        day.Game.Tap("501/Button");
        day.Game.Seconds(3);
        day.Picture("6-built");
        // An answered tap is not enough: the build requests must have been answered and no reward
        // may be on display before the way back to the wheel begins.
        day.PlayUntil("the builders have gone", static () => GameRun.CanTap && IslandMgr.Instance.buildRequestCount == 0 && !RewardMgr.Instance.IsDisplayingReward);
        day.Game.Seconds(1);
        day.PlayUntil("the wheel is back", () =>
        {
            // This condition also acts. It is asked again and again, so Left is pressed only on
            // frames divisible by 60 and only while the island is still in the middle.
            if (GameTime.Frame % 60 == 0 && GameSceneController.Instance.CurrentSceneType == GameSceneType.Island)
                day.Game.Key(Key.Left);
            return DayRun.CanSpin;
        });
    }

    /// <summary>Whoever has time looks behind every door.</summary>
    private static void Noon(DayRun day)
    {
        day.Spin();
        day.UntilFree();
        // The names are copied with ToList before the first door opens, because opening and
        // leaving windows can change the tree that is being searched.
        foreach (string door in Stage.Root.GetAllInChildren<MainEntranceItem>().Where(static item => item.Node.IsActive && item.Data != null).Select(static item => item.Data!.ID).ToList())
        {
            day.UntilRested();
            // A door listed at the start may have gone by its turn, and is then passed over.
            if (day.Game.Find(door + "/Panel/Button") is not { } button)
                continue;
            day.Open(button);
            day.Game.Seconds(2);
            day.Picture("door-" + door);
            day.Leave();
        }
    }

    private static void Evening(DayRun day)
    {
        foreach (var (type, name) in ((WheelResultType, string)[])[(WheelResultType.Fire, "attack"), (WheelResultType.Steal, "raid")])
        {
            day.UntilFree();
            // The server is told where the next spin lands before SPIN is pressed, so the battle
            // does not depend on luck.
            day.OnServer(player => player.Record<NextSpinRecord>().Slot = Snoutkin.Server.Wheel.SlotOf(player, type));
            day.Spin();
            day.PlayUntil("the battle is over", static () => UIManager.Instance.IsWinShowing(WinID.UIStealAttackResultPanel));
            day.Game.Seconds(.6f);
            day.Picture("7-" + name);
        }
        day.UntilRested();
        day.OnServer(static player =>
        {
            Raid.Take(Bots.Random(player.World), player, 1_234_567);
            return 0;
        });
        // Whoever rests may be offered something first.
        day.PlayUntil("the thief is told of", () => day.Game.Sees("BottomTip/Content/Confirm"));
        day.Game.Seconds(.8f);
        day.Picture("8-raided");
        // Both must hold in the same frame: the notice is still there and does not block the
        // wheel.
        day.PlayUntil("SPIN is free beside the notice", () => DayRun.CanSpin && day.Game.Sees("BottomTip/Content/Confirm"));
    }
}
