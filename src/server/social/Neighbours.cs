using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

public sealed class NeighboursRecord
{
    /// <summary>Unix seconds up to which the visits of others have been played.</summary>
    public long Until { get; set; }
}

/// <summary>The other players come by too: they shoot at islands and take coins, while one plays and while one is away.</summary>
public sealed class Neighbours : IFeature
{
    private const int Between = 2 * 3600;
    private const int MostWhileAway = 4;

    public void Register(Registry on) => on.LoginReply((player, reply) =>
    {
        if (!player.World.HasNeighbours)
            return;
        VisitWhileAway(player);
        // The reply was filled before they came.
        reply.OrbelleInfo = player.Record<IslandRecord>().ToMessage();
        foreach (UserPropsWithExpire prop in reply.UserProps)
            prop.Num = player.Amount(prop.PropID);
    });

    /// <summary>One visit, if there is anything to come for.</summary>
    public static void Visit(Player player)
    {
        World world = player.World;
        // Nobody spoils a tutorial, or an island that has just been begun.
        if (!player.Record<AccountRecord>().GuideComplete)
            return;
        MagicTree.Plunder(player);
        Player visitor = Bots.Random(world);
        List<int> standing = [.. Enumerable.Range(0, IslandRecord.PartCount).Where(index => player.Record<IslandRecord>().Parts[index].Stands)];
        if (standing.Count > 0 && world.Dice.Next(3) > 0)
            Attack.Strike(visitor, player, standing[world.Dice.Next(standing.Count)]);
        else if (player.Amount(PropertyType.Money) > 0)
            Raid.Take(visitor, player, player.Amount(PropertyType.Money) * world.Dice.Next(3, 13) / 100);
    }

    private static void VisitWhileAway(Player player)
    {
        NeighboursRecord record = player.Record<NeighboursRecord>();
        long now = player.World.Now;
        long visits = record.Until == 0 ? 0 : Math.Clamp((now - record.Until) / Between, 0, MostWhileAway);
        if (record.Until == 0 || visits > 0)
            record.Until = now;
        for (int i = 0; i < visits; i++)
            Visit(player);
    }
}
