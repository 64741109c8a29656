namespace Snoutkin.Server;

public sealed class LastIslandRecord
{
    public bool IsPrized { get; set; }
}

/// <summary>Other islands pay when the next one opens. Who has built the last one gets the greatest present of the game, once.</summary>
internal static class LastIsland
{
    /// <summary>The fireworks come first.</summary>
    private static readonly TimeSpan s_fireworks = TimeSpan.FromSeconds(9);

    private static bool IsBuilt(Player player) => player.Record<IslandRecord>() is var island && !player.Record<LastIslandRecord>().IsPrized
        && island.Id >= Build.LastIslandId(player.World) && island.Parts.TrueForAll(static part => part is { Level: IslandRecord.MaxLevel, Status: BuildingStatus.Normal });

    public static void Celebrate(Player player)
    {
        if (IsBuilt(player))
            player.World.Later(s_fireworks, () => Pay(player.World.Player(player.Uid)));
    }

    private static void Pay(Player player)
    {
        if (!IsBuilt(player))
            return;
        player.Record<LastIslandRecord>().IsPrized = true;
        player.Deliver(
        [
            new Reward { PropID = PropertyType.Diamond, Incr = 1000 },
            new Reward { PropID = PropertyType.Energy, Incr = 1000 },
            new Reward { PropID = PropertyType.Money, Incr = Coins.Scale(player, 5_000_000) },
        ]);
    }
}
