namespace Snoutkin.Engine;

/// <summary>Says when frames are due. After a hitch a few are made up for; the rest of the time is lost to the game.</summary>
public sealed class FramePacer
{
    public const long FrameNanoseconds = 1_000_000_000 / GameTime.FramesPerSecond;
    private const int MostAtOnce = 5;

    private long _next = -1;

    /// <returns>How many frames to run now.</returns>
    public int Due(long now)
    {
        if (_next < 0)
            _next = now;
        if (now < _next)
            return 0;
        long due = 1 + (now - _next) / FrameNanoseconds;
        _next += due * FrameNanoseconds;
        return (int)Math.Min(due, MostAtOnce);
    }

    public long Wait(long now) => Math.Max(0, _next - now);
}
