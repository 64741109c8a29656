namespace Snoutkin.Server;

/// <summary>
/// The other inhabitants of the world. They are players like any other, with islands, coins and shields, made from a seed when
/// the world is young; whoever is attacked too often builds anew.
/// </summary>
public static class Bots
{
    private const int Count = 240, Alike = 24;
    private const long FirstUid = 20001;

    public static bool IsBot(long uid) => uid is >= FirstUid and < FirstUid + Count || Outsiders.IsOne(uid);

    public static IEnumerable<Player> All(World world) => Enumerable.Range(0, Count).Select(i => world.Player(FirstUid + i));

    /// <summary>Whether this is an inhabitant who does something by themselves. Who stays away does nothing until somebody calls.</summary>
    public static bool IsActive(Player player) => IsBot(player.Uid) && !CallBacks.IsAway(player);

    /// <summary>Those of them who do something by themselves.</summary>
    public static List<Player> Active(World world, IEnumerable<long> uids) => [.. uids.Select(world.Player).Where(IsActive)];

    /// <summary>Somebody who plays these days.</summary>
    public static Player Random(World world) => Random(world, 1)[0];

    /// <summary>Several different ones who play these days, none of them in the list to leave out.</summary>
    public static List<Player> Random(World world, int count, params long[] without) =>
        Choose(world, world.Dice, count, bot => !without.Contains(bot.Uid) && IsActive(bot));

    /// <summary>Several different ones whose islands are about as far as the player's.</summary>
    public static List<Player> Near(Player player, int count, params long[] without)
    {
        int island = player.Record<IslandRecord>().Id;
        List<Player> near = [.. All(player.World).Where(bot => !without.Contains(bot.Uid) && IsActive(bot)).OrderBy(bot => Math.Abs(bot.Record<IslandRecord>().Id - island)).Take(Alike)];
        var chosen = new List<Player>();
        while (chosen.Count < count)
        {
            Player bot = near[player.World.Dice.Next(near.Count)];
            if (chosen.TrueForAll(other => other.Uid != bot.Uid))
                chosen.Add(bot);
        }
        return chosen;
    }

    /// <summary>Those with the player's own picture: on the wheel he would take them for himself.</summary>
    public static long[] LookAlikes(Player player) =>
        [.. All(player.World).Where(bot => bot.Record<AccountRecord>().Picture == player.Record<AccountRecord>().Picture).Select(static bot => bot.Uid)];

    /// <summary>For what happens at any time, and must not change what others draw.</summary>
    public static List<Player> Active(World world, Random dice, int count) => Choose(world, dice, count, IsActive);

    /// <summary>Several different ones, also of those who stay away: with the same dice always the same.</summary>
    public static List<Player> Random(World world, Random dice, int count, params long[] without) => Choose(world, dice, count, bot => !without.Contains(bot.Uid));

    private static List<Player> Choose(World world, Random dice, int count, Predicate<Player> isWanted)
    {
        var chosen = new List<Player>();
        while (chosen.Count < count)
        {
            Player bot = world.Player(FirstUid + dice.Next(Count));
            if (isWanted(bot) && chosen.TrueForAll(other => other.Uid != bot.Uid))
                chosen.Add(bot);
        }
        return chosen;
    }

    /// <summary>Fills a world that has none yet. Names and faces belong together also in one that was filled long ago.</summary>
    public static void Populate(World world, int seed)
    {
        for (int i = 0; i < Count; i++)
        {
            AccountRecord account = world.Player(FirstUid + i).Record<AccountRecord>();
            (account.Name, account.Picture, account.IsFemale) = BotNames.Of(i);
        }
        if (world.Player(FirstUid).Record<AccountRecord>().Registered != 0)
            return;
        var dice = new Random(seed);
        int islands = (int)world.Tables.Get<SnoutkinOrbelleConfigAry>("SnoutkinOrbelle").Ary[0].MaxOrbelle;
        for (int i = 0; i < Count; i++)
        {
            Player bot = world.Player(FirstUid + i);
            AccountRecord account = bot.Record<AccountRecord>();
            account.Flag = dice.Next(1, 26);
            account.Registered = world.Now - dice.Next(1, 400) * 86400L;
            account.GuideComplete = true;
            // Most players are still near the beginning.
            bot.Record<IslandRecord>().Id = 1 + Math.Min(dice.Next(islands), dice.Next(islands));
            Build(bot, dice);
            Enrich(bot, dice);
        }
    }

    /// <summary>Puts up an island that is worth an attack.</summary>
    public static void Build(Player bot, Random dice)
    {
        foreach (IslandPart part in bot.Record<IslandRecord>().Parts)
        {
            part.Level = dice.Next(1, IslandRecord.MaxLevel + 1);
            part.Status = dice.Next(8) == 0 ? BuildingStatus.Damage : BuildingStatus.Normal;
            part.MiniShield = false;
        }
        bot.SetAmount(PropertyType.Shield, Math.Max(0, dice.Next(6) - 3));
    }

    /// <summary>Gives coins that are worth a raid, more on later islands.</summary>
    public static void Enrich(Player bot, Random dice) =>
        bot.SetAmount(PropertyType.Money, Coins.Scale(bot, dice.Next(300, 1500) * 1000L));
}
