namespace Snoutkin.Server;

/// <summary>
/// Holds events back: each of a player's first nine weeks brings one that is new, and what meets in later weeks differs, because no two
/// of them come round in the same time.
/// </summary>
public static class Programme
{
    /// <summary>The player's day, counted from 1, on which the first run may begin, and the days of rest after each run.</summary>
    private static readonly Dictionary<string, (int FirstDay, int Pause)> s_events = new()
    {
        [BuildMadness.Id] = (1, 4),
        [CardFlip.Id] = (3, 3),
        [Dungeon.Id] = (4, 2),
        [ScratchCards.Id] = (5, 6),
        [MagicTree.Id] = (6, 5),
        [Party.Id] = (8, 4),
        [Puzzle.Id] = (11, 4),
        [OrderBoard.Id] = (15, 5),
        [SnoutAdventure.Id] = (22, 6),
        [WishTree.Id] = (29, 7),
        [CoinMiner.Id] = (36, 6),
        [LuckyPool.Id] = (43, 7),
        [TreasureDraw.Id] = (50, 4),
        [TreasureHunt.Id] = (57, 4),
    };

    public static IReadOnlyCollection<string> All => s_events.Keys;

    /// <summary>Whether the next run of an event may begin now. Whoever is not in the table always may.</summary>
    public static bool MayBegin(Player player, string id)
    {
        if (Events.Running(player, id) != null)
            return false;
        if (player.World.HasEverything || !s_events.TryGetValue(id, out (int FirstDay, int Pause) plan))
            return true;
        return DayOf(player) >= plan.FirstDay && (Events.Last(player, id) is not { } last || last.Until + PauseOf(player, id) * Calendar.Day <= player.World.Now);
    }

    /// <summary>Voyages take the place of the builders' days when everything is built.</summary>
    private static int PauseOf(Player player, string id) => id == SnoutAdventure.Id && player.Record<LastIslandRecord>().IsPrized ? 1 : s_events[id].Pause;

    /// <summary>1 on the day on which the player came.</summary>
    public static long DayOf(Player player) => player.World.Day() - (player.Record<AccountRecord>().Registered / Calendar.Day) + 1;
}
