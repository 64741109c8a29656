namespace Snoutkin.Server;

/// <summary>What a clan's activeness makes of it, counted as clients count.</summary>
public static class ClanLevels
{
    private const int Endless = -1;

    public static int Of(World world, long activeness)
    {
        List<Pb.FamilyNewLevelConfig> rows = world.Tables.Get<Pb.FamilyNewLevelConfigAry>("FamilyNewLevel").ary;
        int level = 1;
        foreach (Pb.FamilyNewLevelConfig row in rows)
        {
            if (row.maxContribution == Endless)
                return rows.Count;
            if (activeness < row.maxContribution)
                break;
            activeness -= row.maxContribution;
            level++;
        }
        return level;
    }

    public static int SignReward(World world, int level) =>
        world.Tables.Get<Pb.FamilyNewLevelConfigAry>("FamilyNewLevel").ary.Find(row => row.level == level)?.signReward ?? 0;
}

internal static class ClanDays
{
    private const long SecondsOfDay = 86400;

    /// <summary>Counted since 1970.</summary>
    public static long Day(this World world) => world.Now / SecondsOfDay;

    /// <summary>Weeks begin on Monday; the first day of all was a Thursday.</summary>
    public static long Week(this World world) => (world.Day() + 3) / 7;

    public static long SecondsToNextWeek(this World world) => ((world.Week() + 1) * 7 - 3) * SecondsOfDay - world.Now;
}
