namespace Snoutkin.Server;

/// <summary>Sees to it that there is always something on: features say how long they run and from which island on.</summary>
public static class Calendar
{
    /// <summary>
    /// The islands on which events begin. An island takes an evening at first, and each evening brings one thing more; dungeon,
    /// magic tree and puzzle wait for their stars besides.
    /// </summary>
    public const int Everybody = 0, FirstIsland = 2, CompetitionIsland = 3, CoinMineIsland = 4, FlipIsland = 5, ScratchIsland = 6,
        OrderIsland = 7, WishIsland = 8, PoolIsland = 10;
    public const long Day = 24 * 3600;

    internal static bool Reaches(Player player, int island) => island == Everybody || player.World.HasNeighbours
        && player.Record<AccountRecord>().GuideComplete && player.Record<IslandRecord>().Id >= island;

    public static void Fill(Player player)
    {
        Events.Settle(player);
        foreach (Registry.ReturningEvent next in player.World.Features.Returning)
            if (Reaches(player, next.Island) && Programme.MayBegin(player, next.Id) && next.When?.Invoke(player) != false)
                Events.Start(player, next.Id, next.Seconds, (Events.Last(player, next.Id)?.Sid ?? 0) % next.Variants + 1);
        foreach ((int island, Action<Player> begin) in player.World.Features.Rounds)
            if (Reaches(player, island))
                begin(player);
    }
}
