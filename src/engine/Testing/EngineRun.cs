namespace Snoutkin.Engine;

/// <summary>
/// Plays the engine without a window and with a clock of its own: does what a player does, through the same input as the window,
/// and looks where a player looks. A step that cannot be done says why.
/// </summary>
public partial class EngineRun : IDisposable
{
    private readonly TimeProvider _clockBefore = Engine.Clock.Provider;

    public EngineRun(DateTimeOffset? start = null)
    {
        Clock = new DrivenClock(start ?? new DateTimeOffset(2026, 3, 2, 10, 0, 0, TimeSpan.Zero));
        Stage.Reset();
        Engine.Clock.Provider = Clock;
        BackgroundWork.RunsAtOnce = true;
        Log.Received += Keep;
    }

    public DrivenClock Clock { get; }

    /// <summary>Everything written to the log since the start.</summary>
    public List<LogLine> Lines { get; } = [];
    public IEnumerable<string> Failures => FailedLines.Select(static l => l.Text);

    private List<LogLine> FailedLines
    {
        get
        {
            lock (Lines)
                return [.. Lines.Where(static l => l.Level >= LogLevel.Error)];
        }
    }

    /// <summary>What makes a frame: measurements put theirs around it.</summary>
    public Action StepScene { get; set; } = Stage.Step;

    private void Keep(LogLine line)
    {
        lock (Lines)
            Lines.Add(line);
    }

    public void Frame()
    {
        BeforeFrame();
        Clock.Advance(TimeSpan.FromSeconds(GameTime.FrameSeconds));
        StepScene();
    }

    /// <summary>For runs that give other threads time to answer.</summary>
    protected virtual void BeforeFrame() { }

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            Frame();
    }

    public void Seconds(float seconds) => Frames((int)MathF.Ceiling(seconds * GameTime.FramesPerSecond - .001f));

    /// <summary>Frames in which a busy machine may still bring what another thread owes, with real time for it.</summary>
    private const int LastFrames = 40, LastFrameMilliseconds = 50;

    /// <summary>Lets the game run until a value is there.</summary>
    public void Until<T>(string what, Func<T> value, T expected, float seconds = 10)
    {
        for (int left = (int)(seconds * GameTime.FramesPerSecond); left > 0; left--)
        {
            if (EqualityComparer<T>.Default.Equals(value(), expected))
                return;
            Frame();
        }
        for (int left = LastFrames; left > 0 && !EqualityComparer<T>.Default.Equals(value(), expected); left--)
        {
            Thread.Sleep(LastFrameMilliseconds);
            Frame();
        }
        Check($"{what}, within {seconds} s", value, expected);
    }

    public void Until(string what, Func<bool> condition, float seconds = 10) => Until(what, condition, true, seconds);

    public void Check<T>(string what, Func<T> value, T expected)
    {
        var seen = value();
        if (!EqualityComparer<T>.Default.Equals(seen, expected))
            throw new RunException($"{what}: expected {expected}, but it is {seen}{RecentFailures()}");
    }

    /// <summary>Nothing failed on the way, seen or unseen.</summary>
    /// <param name="expected">How lines begin that every such run brings.</param>
    protected void CheckLog(params string[] expected)
    {
        var failures = FailedLines.Select(static line => (Text: line.Text[(line.Text.IndexOf(']') + 1)..], Place: line.Level == LogLevel.Exception ? line.Trace.Split('\n')[0] : ""))
            .Where(line => !expected.Any(line.Text.StartsWith)).Select(static line => line.Text + line.Place).Distinct().ToList();
        if (failures.Count > 0)
            throw new RunException($"{failures.Count} failures were logged:\n{string.Join('\n', failures)}");
    }

    private string RecentFailures()
    {
        var last = FailedLines.TakeLast(3).Select(static l => l.Level == LogLevel.Exception ? $"{l.Text}\n{l.Trace}" : l.Text).ToList();
        return last.Count == 0 ? "" : $"\nlogged before: {string.Join("\n               ", last)}";
    }

    public virtual void Dispose()
    {
        Stage.Reset();
        Engine.Clock.Provider = _clockBefore;
        BackgroundWork.RunsAtOnce = false;
        Log.Received -= Keep;
        GC.SuppressFinalize(this);
    }
}

/// <summary>A run did not find what it expected.</summary>
public sealed class RunException(string message) : Exception(message);
