namespace Snoutkin.Server;

/// <summary>One match of the championship.</summary>
/// <param name="Sid">1 to 3 within a week.</param>
public sealed record ClanSeason(int Sid, long Begin, long End);

/// <summary>When the clans play: three matches a week, with some hours after each to look at the result.</summary>
public static class ClanSeasons
{
    public const string Id = "familyComp";

    private const long Hour = 3600, Day = 24 * Hour;
    private const int FirstIsland = 3, WeeksAhead = 8;

    private static readonly (int From, int To)[] s_hours = [(0, 42), (48, 90), (96, 162)];

    public static ClanSeason[] OfWeek(long week)
    {
        long monday = (week * 7 - 3) * Day;
        return [.. s_hours.Select((hours, i) => new ClanSeason(i + 1, monday + hours.From * Hour, monday + hours.To * Hour))];
    }

    /// <summary>Clients choose the match by the table's rows, and so learn of those to come.</summary>
    public static void AddTo(Tables tables, long now)
    {
        var rows = tables.Get<SnoutkinActivityConfigAry>("SnoutkinActivity").Ary;
        long week = WorldDays.WeekOf(now);
        for (long i = 0; i < WeeksAhead; i++)
            rows.AddRange(OfWeek(week + i).Select(static season => new ActivityConfig
            {
                UniqueID = $"{Id}_{season.Begin}", SID = season.Sid, MinOrbelle = FirstIsland, StartTime = season.Begin, EndTime = season.End,
                Location = ActivityLocationType.Center, Weight = 60,
            }));
    }
}
