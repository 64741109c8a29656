/*
 * Turns a clan's activeness into a level by climbing the rows of the level table, and finds the
 * sign-in reward of a level, which is 0 where no row has it.
 */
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
            // The row without an upper bound ends the climb, and the level is then the number of
            // rows.
            if (row.maxContribution == Endless)
                return rows.Count;
            if (activeness < row.maxContribution)
                break;
            // Each row asks for an amount of its own, not for a running total: with rows of 100
            // and 200, an activeness of 150 leaves 50 and gives level 2.
            activeness -= row.maxContribution;
            level++;
        }
        return level;
    }

    public static int SignReward(World world, int level) =>
        world.Tables.Get<Pb.FamilyNewLevelConfigAry>("FamilyNewLevel").ary.Find(row => row.level == level)?.signReward ?? 0;
}
