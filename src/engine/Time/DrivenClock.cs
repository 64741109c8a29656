namespace Snoutkin.Engine;

/// <summary>A clock that only moves when told to.</summary>
public sealed class DrivenClock(DateTimeOffset start) : TimeProvider
{
    private DateTimeOffset _now = start;
    private long _ticks;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => _now;
    public override long GetTimestamp() => _ticks;

    public void Advance(TimeSpan span)
    {
        _now += span;
        _ticks += span.Ticks;
    }

    /// <summary>Turns the date alone, as a player does in the system settings.</summary>
    public void SetDate(DateTimeOffset now) => _now = now;
}
