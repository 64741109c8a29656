using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

public static class Coins
{
    /// <summary>What an amount of the first island is worth on a later one.</summary>
    public static long Scale(World world, int island, long amount)
    {
        var rows = world.Tables.Get<SnoutkinCoefficientConfigAry>("SnoutkinCoefficient").Ary;
        long coefficient = rows.LastOrDefault(row => row.OrbelleID <= island)?.Coefficient ?? 10000;
        return (long)((Int128)amount * coefficient / 10000);
    }

    public static long Scale(Player player, long amount) => Scale(player.World, player.Record<IslandRecord>().Id, amount);

    /// <summary>What a table promises, with its coins worth as much as on the first island.</summary>
    public static IEnumerable<Reward> Scale(Player player, IEnumerable<Reward> rewards) => rewards.Select(reward =>
        new Reward(reward) { Incr = reward.PropID == PropertyType.Money ? Scale(player, reward.Incr) : reward.Incr });
}
