namespace Snoutkin.Server;

/// <summary>Days and weeks as the servers count them, in UTC.</summary>
public static class WorldDays
{
    private const long SecondsOfDay = 86400;

    /// <summary>Today, counted since 1970.</summary>
    public static long Day(this World world) => world.Now / SecondsOfDay;

    /// <summary>Weeks begin on Monday; the first day of all was a Thursday.</summary>
    public static long WeekOf(long time) => (time / SecondsOfDay + 3) / 7;
    public static long Week(this World world) => WeekOf(world.Now);

    public static long SecondsToNextWeek(this World world) => ((world.Week() + 1) * 7 - 3) * SecondsOfDay - world.Now;
}
