namespace Snoutkin.Server;

public static class Coins
{
    /// <summary>Keeps the amounts round.</summary>
    private const int Fine = 20;

    /// <summary>What an amount of the first island is worth on a later one.</summary>
    public static long Scale(World world, int island, long amount)
    {
        var rows = world.Tables.Get<SnoutkinCoefficientConfigAry>("SnoutkinCoefficient").Ary;
        long coefficient = rows.LastOrDefault(row => row.OrbelleID <= island)?.Coefficient ?? 10000;
        return (long)((Int128)amount * coefficient / 10000);
    }

    public static long Scale(Player player, long amount) => Scale(player.World, player.Record<IslandRecord>().Id, amount);

    /// <summary>The same for what battles bring: as much more as the slots of the wheel pay. Prizes grow faster, as buildings do.</summary>
    public static long InStepWithWheel(Player player, long amount)
    {
        static double Best(SnoutkinWheelGridContentConfig wheel) => wheel.Grids.Where(static slot => slot.ResultType == WheelResultType.Money).Max(static slot => slot.Count);
        SnoutkinWheelGridContentConfig first = player.World.Tables.Get<SnoutkinWheelGridContentConfigAry>("SnoutkinWheelGridContent").Ary[0];
        return (long)Math.Round(Best(Wheel.Config(player)) / Best(first) * Fine) * amount / Fine;
    }

    /// <summary>What a table promises, with its coins worth as much as on the first island.</summary>
    public static IEnumerable<Reward> Scale(Player player, IEnumerable<Reward> rewards) => rewards.Select(reward =>
        new Reward(reward) { Incr = reward.PropID == PropertyType.Money ? Scale(player, reward.Incr) : reward.Incr });
}
