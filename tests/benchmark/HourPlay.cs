/*
 * Plays the game through GameRun while a FrameMeter times the frames. PlayRoads measures one
 * stretch after another at a player's pace; then the game restarts with a richer player, and two
 * half hours open each window and fill the rest with spins. The figures go out as lines of a name
 * and a number, which GameMeasurement compares with the limits in HourMeasurement. The meter is
 * shared by all stretches, so its Worst is set to 0 before each one.
 */
using System.Diagnostics;
using System.Globalization;
using Snoutkin.Client;
using Snoutkin.Client.Tests;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Benchmark;

/// <summary>An hour of play in a turned clock: first each main road at a player's pace, then twice every window, with spins between them.</summary>
internal static class HourPlay
{
    public const string Argument = "--hour";
    public const string Login = "login", Spin = "spin", Views = "views", Box = "box", Attack = "attack", Raid = "raid", Held = "held", Windows = "windows", Memory = "hour-memory", Growth = "hour-growth";

    private const int HalfHour = 1800 * GameTime.FramesPerSecond, SlowestNamed = 8;

    public static int Run()
    {
        GameRun.IsAsInstalled = true;
        using var game = new GameRun { Equip = Equip };
        var meter = new FrameMeter(game);
        game.StepScene = meter.Step;
        BackgroundWork.RunsAtOnce = false;
        PlayRoads(game, meter);
        // Printed before the half hours begin, so held pictures and the longest pause tell of the
        // roads alone.
        Print(Held, meter.Held);
        Console.WriteLine($"longest pause of the collector: {meter.LongestPause:0} ms");

        game.Server.Change(Global.UserData.Uid, Samples.Equip);
        game.Restart();
        LogIn(game, meter);
        var slowest = new Dictionary<WinID, double>();
        // The first half is played before the second starts. Both write into the same dictionary,
        // which keeps the slower of a window's two openings.
        long first = PlayHalfHour(game, meter, slowest), second = PlayHalfHour(game, meter, slowest);
        Print(Windows, slowest.Values.Max());
        Console.WriteLine("slowest to open: " + string.Join(", ", slowest.OrderByDescending(static s => s.Value).Take(SlowestNamed).Select(static s => $"{s.Key} {s.Value:0} ms")));
        Print(Memory, Process.GetCurrentProcess().PeakWorkingSet64 / 1048576.0);
        RasteriserMemory.Print();
        // Negative when the second half ends with less memory than the first, which is within the
        // limit.
        Print(Growth, (second - first) / 1048576.0);
        return 0;
    }

    private static void Equip(Player player)
    {
        player.SetAmount(PropertyType.Energy, 5000);
        player.SetAmount(PropertyType.Money, 500_000_000);
        player.Record<ModulesRecord>().Open.Add("bet");
        GameRun.Settle(player, 0);
    }

    /// <summary>
    /// The login has to come first, as the other roads need the main screen. Waiting between the
    /// roads enters no figure, because Measure starts each one from 0.
    /// </summary>
    private static void PlayRoads(GameRun game, FrameMeter meter)
    {
        game.Until("the login window is there", () => game.Sees("BtnGuest"), seconds: 60);
        Measure(game, meter, Login, () =>
        {
            game.LogIn();
            game.Seconds(5);
        });
        Measure(game, meter, Spin, () => SpinFor(game, WheelResultType.Money));
        // Long enough for the other views to leave the memory, should they do so.
        game.Seconds(30);
        Measure(game, meter, Views, () =>
        {
            foreach (var key in (Key[])[Key.Right, Key.Left, Key.Up, Key.Down])
            {
                game.Key(key);
                game.Seconds(3);
            }
        });
        Measure(game, meter, Box, () =>
        {
            Open(game, WinID.RewardDisplayBox);
            game.TakeRewards();
        });
        Measure(game, meter, Attack, () => SpinFor(game, WheelResultType.Fire));
        Measure(game, meter, Raid, () => SpinFor(game, WheelResultType.Steal));
    }

    /// <summary>The second time counts too: what is slow only once is slow for every player.</summary>
    private static void Measure(GameRun game, FrameMeter meter, string road, Action play)
    {
        meter.Worst = 0;
        try
        {
            play();
            // Printed before Clear, so that closing leftover windows does not count for the road.
            Print(road, meter.Worst);
        }
        catch (RunException e)
        {
            // No figure is printed here, so the reader reports the road as not reached. The colon
            // keeps the line from passing for one: "spin:" is not the key "spin".
            Console.WriteLine($"{road}: {e.Message}");
        }
        Clear(game);
    }

    private static void SpinFor(GameRun game, WheelResultType result)
    {
        // The slot is set on the server before the tap, so the spin that follows has the wanted
        // result.
        game.Server.Change(Global.UserData.Uid, player => player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, result));
        game.Tap("PointerHandle");
        // The first second always runs, since right after the tap the player may still seem to be
        // at rest at the wheel. After 90 s it gives up without an error.
        for (int i = 0; i < 90 * GameTime.FramesPerSecond && (i < GameTime.FramesPerSecond || !BattleRun.IsAtTheWheel); i++)
        {
            game.Frame();
            BattleRun.PlayAlong(game);
            // It slides in from below the picture.
            if (i % 45 == 0 && GameRun.CanTap && game.Find("Confirm") is { } confirm && EngineRun.PlaceOf(confirm).Y > 0)
                game.Tap(EngineRun.PlaceOf(confirm));
        }
    }

    private static void Open(GameRun game, WinID id)
    {
        UIManager.Open(id, Samples.ParamOf(id));
        game.Seconds(2);
    }

    /// <summary>At a player's pace: it waits for bundles, which other threads open.</summary>
    private static void LogIn(GameRun game, FrameMeter meter)
    {
        meter.IsPaced = true;
        game.LogIn();
        // Stays off afterwards: from the first call on, the half hours run as fast as their frames
        // can be worked.
        meter.IsPaced = false;
    }

    /// <summary>
    /// Tries up to 20 times, a second apart, to get back to the wheel, and returns quietly if that
    /// fails. A guide's hand is tapped where it points.
    /// </summary>
    private static void Clear(GameRun game)
    {
        for (int i = 0; i < 20 && !BattleRun.IsAtTheWheel; i++)
        {
            UIManager.Instance.CloseAllWinNotBottom();
            if (game.Find("UIGuide/Finger/Hand") is { } hand)
                game.Tap(EngineRun.PlaceOf(hand));
            game.Seconds(1);
        }
    }

    /// <returns>The memory at its end, without what the collector keeps for later.</returns>
    private static long PlayHalfHour(GameRun game, FrameMeter meter, Dictionary<WinID, double> slowest)
    {
        // Counted in frames of the game, windows included; the spins only fill what the windows
        // leave of the half hour.
        long end = GameTime.Frame + HalfHour;
        foreach (var id in WinConfig.WinPrefabPathDict.Keys)
        {
            // Some windows end the session.
            if (Global.GameStatus != GameStatus.Playing)
                LogIn(game, meter);
            // Set after a possible login, whose frames would otherwise count for this window.
            meter.Worst = 0;
            try
            {
                Open(game, id);
                slowest[id] = Math.Max(slowest.GetValueOrDefault(id), meter.Worst);
            }
            catch (RunException e)
            {
                Console.WriteLine($"{id}: {e.Message.Split('\n')[0]}");
            }
            UIManager.Instance?.CloseAllWinNotBottom();
            game.Seconds(1);
        }
        Clear(game);
        // Never turned on again, so in the second half hour the windows too are prepared without
        // being shown.
        meter.Paints = false;
        while (GameTime.Frame < end)
        {
            // Refilled before each spin, so that the energy lasts however many spins fit in.
            game.Server.Change(Global.UserData.Uid, static player => player.SetAmount(PropertyType.Energy, 5000));
            try
            {
                Clear(game);
                SpinFor(game, (WheelResultType)0);
            }
            catch (RunException)
            {
                // Lets frames pass after a failure, so that the loop still comes nearer to its
                // end.
                game.Seconds(5);
            }
        }
        // Lines gathered by the run itself would otherwise count as growth of the game.
        game.Lines.Clear();
        // The living objects are asked for last, because that call forces a collection and could
        // change the other two numbers.
        long memory = Process.GetCurrentProcess().WorkingSet64, heap = GC.GetGCMemoryInfo(GCKind.Any).TotalCommittedBytes, living = GC.GetTotalMemory(true);
        Console.WriteLine($"after half an hour: {memory / 1048576} MB, of which the collector keeps {heap / 1048576} MB for {living / 1048576} MB of living objects");
        // With 400 MB in the process, 150 MB held by the collector and 90 MB living, this gives
        // 340 MB.
        return memory - heap + living;
    }

    private static void Print(string name, double value) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value:0.0}"));
}
