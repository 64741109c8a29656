using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Gives each test an empty scene, a clock that it turns itself, and the log lines of the run.</summary>
public abstract class ClientTest : IDisposable
{
    protected static readonly DateTimeOffset Noon = new(2026, 3, 14, 12, 0, 0, TimeSpan.Zero);

    protected readonly DrivenClock Time = new(Noon);
    protected readonly List<LogLine> Lines = [];

    protected ClientTest()
    {
        Clock.Provider = Time;
        Stage.Reset();
        EventCenter.RemoveAll();
        Debug.enabled = false;
        Log.Received += Lines.Add;
    }

    protected IEnumerable<string> Errors => Lines.Where(l => l.Level >= LogLevel.Error).Select(l => l.Text);

    public virtual void Dispose()
    {
        Stage.Reset();
        EventCenter.RemoveAll();
        Log.Received -= Lines.Add;
        Clock.Provider = TimeProvider.System;
        GC.SuppressFinalize(this);
    }

    protected static Node NewNode(string name = "Node") => new(name, Stage.Root);

    protected void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            Time.Advance(TimeSpan.FromSeconds(GameTime.FrameSeconds));
            Stage.Step();
        }
    }

    protected void Seconds(double seconds) => Frames((int)Math.Ceiling(seconds * GameTime.FramesPerSecond));
}
