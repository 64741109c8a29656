using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>The treasure draw and the treasure hunt share one door of the main screen: when one is over, the other begins.</summary>
public static class Treasures
{
    private const long Seconds = 4 * 86400;

    private static readonly string[] s_turns = [TreasureDraw.Id, TreasureHunt.Id];

    public static JObject? Entry(Player player, string id)
    {
        string[] turns = player.World.HasEverything ? [id] : s_turns;
        if (Array.TrueForAll(turns, turn => Events.Running(player, turn) == null)
            && turns.Where(turn => Calendar.Reaches(player, (int)FirstIsland(player.World, turn)) && Programme.MayBegin(player, turn)).MinBy(turn => Events.Last(player, turn)?.Until ?? 0) is { } next)
            Events.Start(player, next, Seconds);
        return Events.Entry(player, id);
    }

    private static long FirstIsland(World world, string id) =>
        id == TreasureDraw.Id ? TreasureDraw.FirstIsland(world) : TreasureHunt.FirstIsland(world);
}
