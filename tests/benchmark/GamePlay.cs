/*
 * Runs the game in this process with a hidden window and a temporary data folder. Play goes from
 * the login window to the main screen and a turning wheel, and prints each figure as a name and a
 * number, which GameMeasurement reads from the output. A stage that is not reached in time ends
 * the play; the figures after it are then missing, and the reader reports them as not reached.
 */
using System.Runtime;
using System.Diagnostics;
using System.Globalization;
using Snoutkin.Client;
using Snoutkin.Desktop;
using Snoutkin.Engine;

namespace Snoutkin.Benchmark;

/// <summary>Starts the game as the program does, logs a guest in and prints what each stretch cost.</summary>
internal static class GamePlay
{
    public const string Argument = "--play";
    /// <summary>
    /// Each is the first word of a printed line and a key in the reader's table. They must hold no
    /// space, as only lines of exactly two words count as figures.
    /// </summary>
    public const string Start = "start", Frame = "frame", Garbage = "garbage", Memory = "memory";

    private const int Frames = 90;

    private static readonly FramePacer Pacer = new();

    public static async Task<int> Run()
    {
        string folder = Directory.CreateTempSubdirectory("snoutkin-benchmark-").FullName;
        DataFolder.Use(folder);
        Log.Received += static line =>
        {
            if (line.Level >= LogLevel.Error)
                Console.WriteLine(line.Text.Split('\n')[0]);
        };
        var boot = new Boot(Options.Read(["--seed", "7", "--no-tutorial"]));
        // The window is disposed before the server stops, and the folder goes last, when the
        // server no longer needs it.
        using (var window = Window.Hidden(640, 1140))
        {
            Host.Current = window;
            new Node("Boot", Stage.Root).Add(boot);
            Play(window);
        }
        await boot.StopServer();
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    private static void Play(Window window)
    {
        if (!RunUntil(window, static () => Stage.Root.FindDeep("UILoginLayer") is { IsActive: true }, seconds: 30))
            return;
        var process = Process.GetCurrentProcess();
        Print(Start, (Clock.UtcNow - process.StartTime.ToUniversalTime()).TotalSeconds);
        // On a busy machine only this one tells whether the start has become heavier.
        Console.WriteLine($"processor time of the start: {process.TotalProcessorTime.TotalSeconds:0.00} s, of which {JitInfo.GetCompilationTime().TotalSeconds:0.00} s for compiling and {GC.GetTotalPauseDuration().TotalSeconds:0.00} s for memory");
        if (!RunUntil(window, static () => LoginMgr.Instance.LoginStatus == LoginStatus.ReadyToLogin && Find("BtnGuest") is { Node.IsActive: true }, seconds: 30))
            return;
        DevicePrefs.SetInt(PrefsKeys.AgreedPolicy, 1);
        Find("BtnGuest")!.Click();
        if (!RunUntil(window, static () => Global.GameStatus == GameStatus.Playing && GameStateMgr.Instance.InputEnabled, seconds: 60))
            return;
        // A condition that is never true simply lets five seconds of frames pass, so that the work
        // of entering the game is not measured as a quiet frame.
        RunUntil(window, static () => false, seconds: 5);
        // Counts this thread's allocations only; what other threads allocate does not show.
        Print(Garbage, Median(window, static () => GC.GetAllocatedBytesForCurrentThread()));
        WheelMgr.Instance.OnPlayButtonClick();
        RunUntil(window, static () => false, seconds: 0.3f);
        Print(Frame, Median(window, static () => Stopwatch.GetTimestamp()) * 1000 / Stopwatch.Frequency);
        Print(Memory, Process.GetCurrentProcess().PeakWorkingSet64 / 1048576.0);
        RasteriserMemory.Print();
    }

    private static Button? Find(string name) => Stage.Root.FindDeep(name)?.Get<Button>();

    private static void Print(string name, double value) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value}"));

    /// <summary>How much a meter moves in one frame.</summary>
    private static double Median(Window window, Func<long> meter)
    {
        var steps = new long[Frames];
        for (int i = 0; i < Frames; i++)
        {
            // One ordinary frame runs before each measured one and keeps the pace. Its waiting
            // lies outside the two readings of the meter.
            RunUntil(window, static () => false, GameTime.FrameSeconds);
            long before = meter();
            Stage.Step();
            window.Show();
            steps[i] = meter() - before;
        }
        Array.Sort(steps);
        // Of 90 sorted steps this is the one at index 45, so a few slow frames do not move the
        // result.
        return steps[Frames / 2];
    }

    /// <summary>Runs frames at their usual pace.</summary>
    private static bool RunUntil(Window window, Func<bool> isOver, float seconds)
    {
        double end = GameTime.UnscaledNow + seconds;
        while (GameTime.UnscaledNow < end)
        {
            if (isOver())
                return true;
            // Several steps may be due before one picture is shown, or none at all.
            for (int due = Pacer.Due(Now); due > 0; due--)
                Stage.Step();
            window.Show();
            Thread.Sleep((int)(Pacer.Wait(Now) / 1_000_000));
        }
        // Asked once more, so that a condition met in the very last frame still counts.
        return isOver();
    }

    private static long Now => (long)Clock.Provider.GetElapsedTime(0).TotalNanoseconds;
}
