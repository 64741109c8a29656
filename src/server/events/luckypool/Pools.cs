using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>What lies in the pools, and how the other inhabitants empty them.</summary>
public static class Pools
{
    /// <summary>Seconds that a pool stays empty after its great prize was won.</summary>
    private const long Rest = 4 * 3600;

    /// <summary>Seconds between two visits; a player's own pool is left in peace for longer.</summary>
    private const long Between = 20 * 60, BetweenAtHome = 8 * 3600;
    private const long GreatEnergy = 5;

    private static readonly (PropertyType Type, long Least, long Most)[] s_boxes =
    [
        (PropertyType.Money, 200_000, 300_000), (PropertyType.Money, 300_000, 450_000), (PropertyType.Money, 500_000, 700_000),
        (PropertyType.Energy, 3, 5), (PropertyType.Energy, 5, 8), (PropertyType.MiniShield, 1, 1),
    ];
    private static readonly (PropertyType Type, long Least, long Most) s_great = (PropertyType.Money, 2_000_000, 3_000_000);

    /// <summary>The pool as it is now: filled when its time has come, and visited by others meanwhile.</summary>
    public static LuckyPoolRecord Of(Player owner)
    {
        LuckyPoolRecord pool = owner.Record<LuckyPoolRecord>();
        if (pool.Boxes.Count == 0 || (pool.FullAt != 0 && pool.FullAt <= owner.World.Now))
            Fill(owner, pool);
        long between = Bots.IsBot(owner.Uid) ? Between : BetweenAtHome;
        for (; pool.FullAt == 0 && pool.Visited + between <= owner.World.Now; pool.Visited += between)
            Visit(owner, pool);
        return pool;
    }

    /// <summary>Boxes that can still be won.</summary>
    public static int Left(LuckyPoolRecord pool) => pool.FullAt != 0 ? 0 : pool.Boxes.Count(static box => box.Opener == 0);

    public static void Fill(Player owner, LuckyPoolRecord pool)
    {
        Random dice = owner.World.Dice;
        pool.Boxes = [.. s_boxes.Append(s_great).Select(prize => new PoolBox
        {
            Type = prize.Type, Amount = Round(dice.NextInt64(prize.Least, prize.Most + 1)), IsSuper = prize == s_great,
        })];
        dice.Shuffle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(pool.Boxes));
        (pool.FullAt, pool.Visited) = (0, owner.World.Now);
        // In the others' pools somebody has always been before.
        for (int i = Bots.IsBot(owner.Uid) ? dice.Next(4) : 0; i > 0; i--)
            Visit(owner, pool, sparesGreat: true);
    }

    private static long Round(long amount) => amount < 1000 ? amount : amount / 5000 * 5000;

    private static void Visit(Player owner, LuckyPoolRecord pool, bool sparesGreat = false)
    {
        List<PoolBox> closed = pool.Boxes.FindAll(box => box.Opener == 0 && !(sparesGreat && box.IsSuper));
        if (closed.Count > 0)
            Open(owner, closed[owner.World.Dice.Next(closed.Count)], Bots.Random(owner.World, 1, owner.Uid)[0]);
    }

    /// <summary>With the great prize the pool is over; a player hears who has won it, and is owed a share.</summary>
    public static void Open(Player owner, PoolBox box, Player opener)
    {
        if (box.Opener != 0)
            return;
        box.Opener = opener.Uid;
        if (box.Type == PropertyType.Money)
            box.Amount = Coins.Scale(opener, box.Amount);
        if (!box.IsSuper)
            return;
        LuckyPoolRecord pool = owner.Record<LuckyPoolRecord>();
        pool.FullAt = owner.World.Now + Rest;
        if (opener.Uid == owner.Uid || Bots.IsBot(owner.Uid))
            return;
        PoolShareRecord share = owner.Record<PoolShareRecord>();
        (share.Winner, share.WinnerCoins) = (opener.Uid, Coins.Scale(owner, s_great.Least));
        Messages.Tell(owner, MessageCenterType.LuckPoolReward, opener);
    }

    /// <summary>What the great prize brings at least.</summary>
    public static IEnumerable<Reward> GreatPrize(Player player) =>
    [
        new() { PropID = s_great.Type, Incr = Coins.Scale(player, s_great.Least) }, new() { PropID = PropertyType.Energy, Incr = GreatEnergy },
    ];

    /// <summary>What a box pays to whom it was opened by.</summary>
    public static IEnumerable<(PropertyType Type, long Amount)> Prizes(PoolBox box) =>
        box.IsSuper ? [(box.Type, box.Amount), (PropertyType.Energy, GreatEnergy)] : [(box.Type, box.Amount)];
}
