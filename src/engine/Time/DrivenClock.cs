namespace Snoutkin.Engine;

/// <summary>A clock that only moves when told to. Its timers go off with it, on threads of their own, as the system's do.</summary>
public sealed class DrivenClock(DateTimeOffset start) : TimeProvider
{
    private readonly Lock _gate = new();
    private readonly List<Timer> _timers = [];
    private DateTimeOffset _now = start;
    private long _ticks;
    private int _ringing;

    /// <summary>Timers that have gone off, and whose threads are not done yet.</summary>
    public int Ringing => Volatile.Read(ref _ringing);

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow()
    {
        lock (_gate)
            return _now;
    }

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public void Advance(TimeSpan span)
    {
        lock (_gate)
        {
            _now += span;
            Interlocked.Add(ref _ticks, span.Ticks);
            // One that has rung for the last time leaves the list.
            for (int i = _timers.Count - 1; i >= 0; i--)
                if (_timers[i].Due <= _ticks)
                    _timers[i].Ring();
        }
    }

    /// <summary>Turns the date alone, as a player does in the system settings.</summary>
    public void SetDate(DateTimeOffset now)
    {
        lock (_gate)
            _now = now;
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    private sealed class Timer(DrivenClock clock, TimerCallback callback, object? state) : ITimer
    {
        private TimeSpan _period;

        public long Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._gate)
            {
                clock._timers.Remove(this);
                _period = period;
                if (dueTime < TimeSpan.Zero)
                    return true;
                Due = clock._ticks + dueTime.Ticks;
                clock._timers.Add(this);
                if (dueTime == TimeSpan.Zero)
                    Ring();
                return true;
            }
        }

        public void Ring()
        {
            Interlocked.Increment(ref clock._ringing);
            ThreadPool.QueueUserWorkItem(_ =>
            {
                callback(state);
                Interlocked.Decrement(ref clock._ringing);
            });
            if (_period > TimeSpan.Zero)
                Due += _period.Ticks;
            else
                clock._timers.Remove(this);
        }

        public void Dispose()
        {
            lock (clock._gate)
                clock._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
