namespace Snoutkin.Server;

public sealed class NeighboursRecord
{
    /// <summary>Unix seconds up to which the visits of others have been played.</summary>
    public long Until { get; set; }

    /// <summary>When the next one comes to who is playing; 0 before the first is planned.</summary>
    public long Next { get; set; }

    /// <summary>A shell has been seen to break on a shield.</summary>
    public bool KnowsShields { get; set; }
}

/// <summary>The other players come by too: they shoot at islands and take coins, while one plays and while one is away.</summary>
public sealed class Neighbours : IFeature
{
    private const int Minute = 60, Between = 2 * 3600;
    private const int MostWhileAway = 4;

    /// <summary>Minutes of peace for who has just left the guide, and between two visits to who is playing.</summary>
    private const int FirstPeace = 15, LeastPeace = 6, MostPeace = 16;

    /// <summary>Percent of the coins that a raid takes. Whoever is there keeps an eye on them.</summary>
    private static readonly (int Least, int Most) s_lootOfPresent = (1, 4), s_lootOfAbsent = (3, 9);

    public void Register(Registry on) => on.LoginReply((player, reply) =>
    {
        if (!player.World.HasNeighbours)
            return;
        VisitWhileAway(player);
        if (player.Record<NeighboursRecord>() is { Next: > 0 } record)
            record.Next = player.World.Now + Peace(player);
        // The reply was filled before they came.
        reply.OrbelleInfo = player.Record<IslandRecord>().ToMessage();
        foreach (UserPropsWithExpire prop in reply.UserProps)
            prop.Num = player.Amount(prop.PropID);
    });

    /// <summary>Asked every minute for who is playing: nobody comes by the clock, nor while a prize is still being admired.</summary>
    public static void Pass(Player player)
    {
        // Nobody spoils a tutorial.
        if (!player.Record<AccountRecord>().GuideComplete)
            return;
        NeighboursRecord record = player.Record<NeighboursRecord>();
        long now = player.World.Now;
        bool isNew = record.Next == 0;
        if (isNew || record.Next > now + MostPeace * 2 * Minute)
            record.Next = now + (isNew ? FirstPeace * Minute : 0) + Peace(player);
        if (record.Next > now || player.Record<PurseRecord>().Prized + Minute > now)
            return;
        record.Next = now + Peace(player);
        Visit(player, isPresent: true);
    }

    private static long Peace(Player player) => player.World.Dice.Next(LeastPeace * Minute, MostPeace * Minute);

    /// <summary>One visit, if there is anything to come for.</summary>
    private static void Visit(Player player, bool isPresent)
    {
        World world = player.World;
        MagicTree.Plunder(player);
        Player visitor = Bots.Near(player, 1)[0];
        List<int> standing = [.. Enumerable.Range(0, IslandRecord.PartCount).Where(index => player.Record<IslandRecord>().Parts[index].Stands)];
        NeighboursRecord record = player.Record<NeighboursRecord>();
        // What shields are for is best learnt from one that holds.
        bool isLesson = !record.KnowsShields && player.Amount(PropertyType.Shield) > 0;
        if (standing.Count > 0 && (isLesson || world.Dice.Next(3) > 0))
        {
            record.KnowsShields |= isLesson;
            int part = standing[world.Dice.Next(standing.Count)];
            Defense defense = Attack.Strike(visitor, player, part);
            if (isPresent)
                world.Words.Remark(player, visitor, defense == Defense.None ? ChatTalks.For(player).Attacked : ChatTalks.For(player).Blocked, part);
            return;
        }
        (int least, int most) = isPresent ? s_lootOfPresent : s_lootOfAbsent;
        if (player.Amount(PropertyType.Money) * world.Dice.Next(least, most) / 100 is not (> 0 and var loot))
            return;
        Raid.Take(visitor, player, loot);
        if (isPresent)
            world.Words.Remark(player, visitor, ChatTalks.For(player).Raided);
    }

    internal static void VisitWhileAway(Player player)
    {
        NeighboursRecord record = player.Record<NeighboursRecord>();
        long now = player.World.Now, since = record.Until;
        long visits = since == 0 ? 0 : Math.Clamp((now - since) / Between, 0, MostWhileAway);
        if (since == 0 || visits > 0)
            record.Until = now;
        if (!player.Record<AccountRecord>().GuideComplete)
            return;
        for (int i = 0; i < visits; i++)
            VisitAt(player, since + (now - since) * i / visits + player.World.Dice.NextInt64((now - since) / visits));
    }

    /// <summary>What is told of the visit bears its time.</summary>
    private static void VisitAt(Player player, long time)
    {
        MessagesRecord messages = player.Record<MessagesRecord>();
        (int last, long now) = (messages.LastId, player.World.Now);
        Visit(player, isPresent: false);
        foreach (Message message in messages.Messages.Where(message => message.Id > last))
            message.Time = time;
        foreach (BadGuy guy in player.Record<BadGuysRecord>().Guys.Where(guy => guy.Last == now))
            guy.Last = time;
    }
}
