using System.Diagnostics;
using System.Runtime.InteropServices;
using Snoutkin.Client.Tests;
using Snoutkin.Engine;

namespace Snoutkin.Benchmark;

/// <summary>
/// Measures what a frame takes of the processor on the game's own thread: others' work on a busy machine does not count.
/// Frames come no faster than for a player, so that loading beside them has its time.
/// </summary>
internal sealed partial class FrameMeter(GameRun game)
{
    private const int ThreadClock = 3;

    private long _lastStart;

    /// <summary>The longest frame since it was last set to 0, in milliseconds.</summary>
    public double Worst { get; set; }

    public bool IsPaced { get; set; } = true;

    /// <summary>The idle driver keeps all that was ever handed over to it, so a long game hands over only some of its pictures.</summary>
    public int FramesForPicture { get; set; } = 1;

    public void Step()
    {
        if (IsPaced)
            SpinWait.SpinUntil(() => Stopwatch.GetElapsedTime(_lastStart).TotalSeconds >= GameTime.FrameSeconds);
        _lastStart = Stopwatch.GetTimestamp();
        double before = Milliseconds();
        Stage.Step();
        if (GameTime.Frame % FramesForPicture == 0)
            game.Window.Show();
        Worst = Math.Max(Worst, Milliseconds() - before);
    }

    private static double Milliseconds()
    {
        if (!OperatingSystem.IsLinux())
            return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
        _ = clock_gettime(ThreadClock, out Time time);
        return time.Seconds * 1000.0 + time.Nanoseconds / 1e6;
    }

    private struct Time
    {
        public long Seconds, Nanoseconds;
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Time time);
}
