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

    /// <summary>Pictures that were not shown because parts of them were still being read.</summary>
    public int Held { get; private set; }

    /// <summary>The collector's, which may work on another thread meanwhile; others' work on a busy machine counts here.</summary>
    public double LongestPause { get; private set; }

    public bool IsPaced { get; set; } = true;

    /// <summary>The idle driver keeps every texture that it ever painted with: what a long game leaves behind is seen without painting.</summary>
    public bool Paints { get; set; } = true;

    public void Step()
    {
        if (IsPaced)
            SpinWait.SpinUntil(() => Stopwatch.GetElapsedTime(_lastStart).TotalSeconds >= GameTime.FrameSeconds);
        _lastStart = Stopwatch.GetTimestamp();
        var paused = GC.GetTotalPauseDuration();
        double before = Milliseconds();
        Stage.Step();
        ShowPicture();
        Worst = Math.Max(Worst, Milliseconds() - before);
        LongestPause = Math.Max(LongestPause, (GC.GetTotalPauseDuration() - paused).TotalMilliseconds);
    }

    private void ShowPicture()
    {
        if (!Paints)
            game.Window.Prepare();
        else if (!game.Window.Show())
            Held++;
        TakeCopy(game.Window.Screen.Uploaded);
    }

    /// <summary>With the rasteriser taken out nobody copies the textures that are handed over, as every graphics driver does.</summary>
    private static unsafe void TakeCopy(int bytes)
    {
        void* copy = NativeMemory.Alloc((nuint)bytes);
        new Span<byte>(copy, bytes).Fill(1);
        NativeMemory.Free(copy);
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
