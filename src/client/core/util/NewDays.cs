namespace Snoutkin.Client;

/// <summary>
/// The game's day. It changes at 00:00 UTC by the server's clock; the first login carries that moment over to
/// the player's own clock, and after that only a forced change moves it.
/// </summary>
public static class NewDays
{
    public const int SecondPerMinute = 60;
    public const int SecondPerHour = 3600;
    public const int SecondPerDay = 86400;

    private static readonly DateTime Epoch = DateTime.UnixEpoch;

    /// <summary>End of the current game day, in unix seconds of the player's clock.</summary>
    public static long timeStampRefresh;

    /// <summary>How many day changes were forced.</summary>
    public static int days;

    private static long _GameStartTimeStamp;

    public static long LocalTimeStamp => Clock.UtcSeconds;

    /// <summary>The first login of the process; later ones change nothing.</summary>
    public static long GameStartLocalTimeStamp
    {
        get => _GameStartTimeStamp;
        set
        {
            if (_GameStartTimeStamp != 0)
                return;
            _GameStartTimeStamp = value;
            ServerTimeStamp = Global.UserData.LoginTimeStamp;
        }
    }

    public static long ServerTimeStamp
    {
        set => timeStampRefresh = LocalTimeStamp + (SecondPerDay - value % SecondPerDay) % SecondPerDay;
    }

    /// <summary>
    /// The date in the server's time zone, which it tells in whole hours. Where that is the player's own, the player's clock
    /// also knows of half hours and summer time.
    /// </summary>
    public static DateTime ConvertIntDateTime(double stamp) => Math.Abs(Clock.Provider.GetLocalNow().Offset.TotalHours - GameConfig.TimeZone) < 1
        ? TimeZoneInfo.ConvertTimeFromUtc(Epoch.AddSeconds(stamp), Clock.Provider.LocalTimeZone)
        : DateTime.SpecifyKind(Epoch, DateTimeKind.Unspecified).AddSeconds(stamp + GameConfig.TimeZone * SecondPerHour);

    public static int UnixTimeStampUTC(DateTime dateTime) => (int)(dateTime.ToUniversalTime() - Epoch).TotalSeconds;

    public static bool IsTodayForSecondBefore(int secondBeforeNow) =>
        secondBeforeNow < unchecked((int)(LocalTimeStamp - timeStampRefresh + SecondPerDay));

    public static bool IsTodayForTimestamp(long timestamp) => IsTodayForSecondBefore((int)(LocalTimeStamp - timestamp));

    public static void NewDay()
    {
        EventCenter.Invoke(EventNames.NewDays);
        days++;
        timeStampRefresh += SecondPerDay;
    }

    /// <summary>A new process, as tests see it.</summary>
    internal static void Forget() => (timeStampRefresh, days, _GameStartTimeStamp) = (0, 0, 0);
}
