namespace Snoutkin.Client;

/// <summary>Milliseconds of three clocks: the computer's date, its uptime, and the log server's.</summary>
public static class TKTimeUtils
{
    public const long MS_OF_SECOND = 1000, MS_OF_MINUTES = 60 * MS_OF_SECOND, MS_OF_HOUR = 60 * MS_OF_MINUTES, MS_OF_DAY = 24 * MS_OF_HOUR;

    private static readonly ITKLogger s_logger = TKLogger.GetLogger(nameof(TKTimeUtils));

    /// <summary>What the server said last, and both clocks at that moment; nothing before that.</summary>
    private static volatile Report? s_serverTime;

    private sealed record Report(long ServerTime, long Uptime, long SysDateTime);

    public static long CurrentUnixMs() => Clock.UtcMilliseconds;

    /// <summary>It never jumps, so durations are taken with it.</summary>
    public static long GetUptime() => HublineCoreNative.Instance.GetUptime();

    public static DateTime UnixMsToDateTime(long unixMs) => DateTime.UnixEpoch.AddMilliseconds(unixMs);

    /// <param name="doNotThrow">Take dates before 1970 too.</param>
    public static long DateTimeToUnixMs(DateTime dateTime, bool doNotThrow = false) => doNotThrow || dateTime >= DateTime.UnixEpoch
        ? (dateTime - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond
        : throw new ArgumentException("DateTime value may not be before the epoch", nameof(dateTime));

    /// <param name="serverTime">0 tells nothing.</param>
    public static void UpdateServerTime(long serverTime) => s_serverTime = serverTime == 0 ? null : new Report(serverTime, GetUptime(), CurrentUnixMs());

    public static long UptimeToServerTime(long uptime) =>
        s_serverTime is { } report ? uptime + report.ServerTime - report.Uptime : WithoutServer(CurrentUnixMs());

    public static long ServerTimeFromUptimeNow => UptimeToServerTime(GetUptime());

    public static long LocalDateTime2ServerTime(long localTime) =>
        s_serverTime is { } report ? localTime + report.ServerTime - report.SysDateTime : WithoutServer(localTime);

    public static long ServerTimeFromLocalDateTimeNow => LocalDateTime2ServerTime(CurrentUnixMs());

    private static long WithoutServer(long time)
    {
        s_logger.Warn("Server time not set!!! use sys datetime instead.");
        return time;
    }

    public static long MsOfSeconds(double count) => (long)(count * MS_OF_SECOND);
    public static long MsOfMinutes(double count) => (long)(count * MS_OF_MINUTES);
    public static long MsOfHours(double count) => (long)(count * MS_OF_HOUR);
    public static long MsOfDays(double count) => (long)(count * MS_OF_DAY);
}
