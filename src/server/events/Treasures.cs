namespace Snoutkin.Server;

/// <summary>The treasure draw and the treasure hunt share one door of the main screen: when one is over, the other begins.</summary>
internal static class Treasures
{
    public const long Seconds = 4 * Calendar.Day;

    private static readonly string[] s_turns = [TreasureDraw.Id, TreasureHunt.Id];

    public static bool IsNext(Player player, string id)
    {
        string[] turns = player.World.HasEverything ? [id] : s_turns;
        return Array.TrueForAll(turns, turn => Events.Running(player, turn) == null)
            && turns.Where(turn => player.Record<IslandRecord>().Id >= FirstIsland(player.World, turn) && Programme.MayBegin(player, turn)).MinBy(turn => Events.Last(player, turn)?.Until ?? 0) == id;
    }

    private static long FirstIsland(World world, string id) =>
        id == TreasureDraw.Id ? TreasureDraw.FirstIsland(world) : TreasureHunt.FirstIsland(world);
}
