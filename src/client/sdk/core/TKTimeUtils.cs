namespace Snoutkin.Client;

/// <summary>Milliseconds of three clocks: the computer's date, its uptime, and the log server's.</summary>
public static class TKTimeUtils
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger(nameof(TKTimeUtils));

    /// <summary>What the server said last, and both clocks at that moment; nothing before that.</summary>
    private static volatile Report? s_report;

    private sealed record Report(long ServerTime, long Uptime, long SysDateTime);

    public static long CurrentUnixMs() => Clock.UtcMilliseconds;

    /// <summary>It never jumps, so durations are taken with it.</summary>
    public static long GetUptime() => HublineCoreNative.Instance.GetUptime();

    public static DateTime UnixMsToDateTime(long unixMs) => DateTime.UnixEpoch.AddMilliseconds(unixMs);

    /// <param name="serverTime">0 tells nothing.</param>
    public static void UpdateServerTime(long serverTime) => s_report = serverTime == 0 ? null : new Report(serverTime, GetUptime(), CurrentUnixMs());

    public static long UptimeToServerTime(long uptime)
    {
        if (s_report is { } report)
            return uptime + report.ServerTime - report.Uptime;
        s_logger.Warn("Server time not set!!! use sys datetime instead.");
        return CurrentUnixMs();
    }

    public static long ServerTimeFromUptimeNow => UptimeToServerTime(GetUptime());
}

/// <summary>Measures one task after the other.</summary>
public sealed class TKStopWatch
{
    private long _startTimeMillis, _totalTimeMillis, _lastTimeMillis;
    private bool isRunning;

    public TKStopWatch Start()
    {
        if (isRunning)
            throw new InvalidOperationException("Can't start StopWatch: it's already running");
        (isRunning, _startTimeMillis) = (true, TKTimeUtils.GetUptime());
        return this;
    }

    public TKStopWatch Stop()
    {
        if (!isRunning)
            throw new InvalidOperationException("Can't stop StopWatch: it's not running");
        (isRunning, _lastTimeMillis) = (false, TKTimeUtils.GetUptime() - _startTimeMillis);
        _totalTimeMillis += _lastTimeMillis;
        return this;
    }

    public long GetLastTaskTimeMillis() => _lastTimeMillis;
    public long GetTotalTimeMillis() => _totalTimeMillis;
}
