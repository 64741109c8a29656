/*
 * Turns times into Unix stamps and back, and spans of seconds into text for the player. The stamp
 * methods share SinceEpoch, which measures from the start of 1970 in UTC, while the current moment
 * comes from Clock. The formatters for server dates all end in FormatDateTime, which takes its
 * zone from NewDays and passes the pattern through Language.DatePattern. The texts for time left
 * or gone pick a language key by the size of the span and divide in whole numbers, so what remains
 * of a unit is dropped.
 */
using System.Globalization;

namespace Snoutkin.Client;

// Unix times are whole seconds unless a name says milliseconds.
public static partial class Utils
{
    private static readonly DateTime Jan1St1970 = DateTime.UnixEpoch;
    /// <summary>
    /// Countdown patterns already turned into numbered placeholders, by their original format, so
    /// that each format is converted only once.
    /// </summary>
    private static readonly Dictionary<string, string> s_timeFormayDict = [];

    /// <summary>
    /// The argument must already be in UTC: SpecifyKind changes the label and not the hour, so a
    /// local time would come out wrong by its zone's offset.
    /// </summary>
    private static TimeSpan SinceEpoch(DateTime utcTime) => DateTime.SpecifyKind(utcTime, DateTimeKind.Utc) - Jan1St1970;

    /// <summary>
    /// The casts here and in the next two methods cut fractions off and do not round: 10.7 seconds
    /// become 10.
    /// </summary>
    public static long ConvertUTCDateTimeMillisecond(DateTime utcTime) => (long)SinceEpoch(utcTime).TotalMilliseconds;
    /// <summary>
    /// An int holds these seconds only until January 2038; GetUTCTimeStamp gives the same number as
    /// a long.
    /// </summary>
    public static int ConvertUTCDateTimeInt(DateTime utcTime) => (int)SinceEpoch(utcTime).TotalSeconds;
    public static long GetUTCTimeStamp(DateTime utcTime) => (long)SinceEpoch(utcTime).TotalSeconds;

    /// <summary>Now, to the nearest whole unit.</summary>
    public static long getTime(bool isMilliseconds)
    {
        var now = SinceEpoch(Clock.UtcNow);
        // Convert rounds where a cast would cut: at 10.7 seconds this gives 11 and GetUTCTimeStamp
        // 10. An exact half goes to the even neighbour.
        return Convert.ToInt64(isMilliseconds ? now.TotalMilliseconds : now.TotalSeconds);
    }

    /// <summary>Seconds as text, with or without milliseconds behind them, as a date of the player's own zone.</summary>
    public static DateTime StampToDateTime(string time) =>
        TimeZoneInfo.ConvertTimeFromUtc(Jan1St1970.AddSeconds(long.Parse(time[..Math.Min(10, time.Length)], CultureInfo.InvariantCulture)),
            Clock.Provider.LocalTimeZone);

    /// <summary>
    /// The day is that of UTC, neither the player's nor the server's, and dayStr needs its leading
    /// zeros, as in "2001-02-03".
    /// </summary>
    public static bool IsSameDay(string dayStr) => Clock.UtcNow.ToString("yyyy-MM-dd") == dayStr;

    /// <summary>The player's own date and time.</summary>
    public static string GetDate(string format) => Clock.LocalNow.ToString(format);

    // Dates in the server's zone.
    public static string FormatDateTime(long time, string format) => NewDays.ConvertIntDateTime(time).ToString(Language.DatePattern(format));
    public static string FormatServerDate(long serverTime) => FormatDateTime(serverTime, "yyyy-MM-dd HH:mm:ss");
    public static string FormatMMDDHHMMDate(long serverTime) => FormatDateTime(serverTime, "MM-dd HH:mm");
    public static string FormatMMDDDate(long serverTime) => FormatDateTime(serverTime, "MM.dd");
    public static string FormatHHMMData(long serverTime) => FormatDateTime(serverTime, "HH:mm");

    /// <summary>Fills a pattern such as "hh:mm:ss". Without hours, the minutes run on beyond 59.</summary>
    public static string GetCountdownString(long leftSecond, string format)
    {
        // For 3725 seconds "hh:mm:ss" gives 01:02:05. With "mm:ss" the hours stay 0, nothing is
        // taken off the minutes, and the result is 62:05.
        bool hasHours = format.Contains("hh");
        // The numbers are fixed by meaning and not by place, so a format without hours simply
        // leaves argument 0 unused.
        if (!s_timeFormayDict.TryGetValue(format, out var pattern))
            s_timeFormayDict[format] = pattern = format.Replace("hh", "{0:00}").Replace("mm", "{1:00}").Replace("ss", "{2:00}");
        long hours = hasHours ? leftSecond / 3600 : 0;
        return StringUtils.Format(pattern, hours, leftSecond / 60 - hours * 60, leftSecond % 60);
    }

    public static string SecondToHMS(long value) => StringUtils.SecondToHMS(value);

    /// <summary>
    /// Takes the seconds that have passed, not a point in time. The number joined to the key
    /// chooses the text: 3 for days, 2 for hours, 1 for less than an hour.
    /// </summary>
    public static string GetTimeStringBeforeNow(long seconds)
    {
        const string key = "Clan.MemberView.LastLogin.String";
        if (seconds >= NewDays.SecondPerDay)
            return StringUtils.FormatLanguage(key + 3, seconds / NewDays.SecondPerDay);
        return seconds >= NewDays.SecondPerHour
            ? StringUtils.FormatLanguage(key + 2, seconds / NewDays.SecondPerHour)
            : Language.GetText(key + 1, true);
    }

    /// <summary>
    /// The limits themselves belong to the smaller unit: exactly one day is told in hours and
    /// exactly one hour in minutes. Less than a minute gives 0 minutes.
    /// </summary>
    public static string GetLeftTimeString(long leftSecond) => leftSecond switch
    {
        > NewDays.SecondPerDay => StringUtils.FormatLanguage("Common.LeftTimeStr.Days", leftSecond / NewDays.SecondPerDay),
        > NewDays.SecondPerHour => StringUtils.FormatLanguage("Common.LeftTimeStr.Hours", leftSecond / NewDays.SecondPerHour),
        _ => StringUtils.FormatLanguage("Common.LeftTimeStr.Minute", leftSecond / NewDays.SecondPerMinute),
    };

    /// <summary>
    /// Has the same limits as GetLeftTimeString, but an hour or less gets a fixed text without a
    /// number.
    /// </summary>
    public static string GetLeftTimeStringRoughly(long leftSecond) => leftSecond switch
    {
        > NewDays.SecondPerDay => StringUtils.FormatLanguage("Common.LeftTime.Days", leftSecond / NewDays.SecondPerDay),
        > NewDays.SecondPerHour => StringUtils.FormatLanguage("Common.LeftTime.Hours", leftSecond / NewDays.SecondPerHour),
        _ => Language.GetText("Common.LeftTime.NotEnoughOneHour", true),
    };

    /// <summary>
    /// Never tells of days, so a long span gives a large number of hours; below one hour, zero and
    /// negative values included, it still says 1.
    /// </summary>
    public static string GetLeftTimeHours(long leftSecond) =>
        StringUtils.FormatLanguage("Common.LeftTime.Hours", Math.Max(1, leftSecond / NewDays.SecondPerHour));

    /// <summary>
    /// 90061 seconds give 1 day and leave 3661, which give 1 hour and leave 61, which give 1
    /// minute; the last second is not shown.
    /// </summary>
    public static string GetCountDownLongString(long leftSecond)
    {
        string text = "";
        if (leftSecond > NewDays.SecondPerDay)
        {
            text += StringUtils.FormatLanguage("Common.LeftTime.Days", leftSecond / NewDays.SecondPerDay);
            leftSecond %= NewDays.SecondPerDay;
        }
        if (leftSecond > NewDays.SecondPerHour)
        {
            text += StringUtils.FormatLanguage("Common.LeftTime.Hours", leftSecond / NewDays.SecondPerHour);
            leftSecond %= NewDays.SecondPerHour;
        }
        // A minute or less adds nothing, so a span that short returns an empty text.
        if (leftSecond > NewDays.SecondPerMinute)
            text += StringUtils.FormatLanguage("Common.LeftTime.Minute", leftSecond / NewDays.SecondPerMinute);
        return text;
    }
}
