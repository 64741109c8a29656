namespace Snoutkin.Server;

/// <summary>How far an inhabitant's life has come.</summary>
public sealed class GrowthRecord
{
    /// <summary>Unix seconds up to which the islands of all others have been built; kept with each real player.</summary>
    public long Until { get; set; }

    /// <summary>The player's stars then, and how many a day has brought lately.</summary>
    public long Stars { get; set; }
    public double Pace { get; set; }

    /// <summary>Stars that are not whole yet.</summary>
    public double Rest { get; set; }
}

/// <summary>
/// The other inhabitants play too. Most go their own way, some fast and some slowly. A few companions, friends among them, keep about the
/// player's pace: they overtake and fall behind in weeks, so there is always somebody just ahead and just behind.
/// </summary>
public sealed class Growth : IFeature
{
    private const int Companions = 16;
    private const double Day = 86400, LeastPace = 5;

    /// <summary>Whoever comes to an island builds so much at once: there is always something to see and to shoot at.</summary>
    private const int FirstLevels = 2 * IslandRecord.PartCount;

    /// <summary>
    /// A player's stars, how many of them stand on islands, and what a day brings at that point. The rest are cards, miners and whatever else has stars.
    /// </summary>
    private static readonly (double Stars, double OnIslands, double ADay)[] s_life =
    [
        (0, 0, 60), (25, 25, 60), (150, 112, 50), (250, 162, 45), (415, 237, 34), (665, 362, 27), (850, 487, 16), (960, 562, 14), (1065, 637, 11), (1200, 750, 6), (3000, 750, 5),
    ];

    public void Register(Registry on) => on.LoginReply(static (player, _) => Pass(player));

    /// <summary>Builds on what time has passed since the player's last look, in steps of at least an hour.</summary>
    public static void Pass(Player player)
    {
        if (!player.World.HasNeighbours || Bots.IsBot(player.Uid))
            return;
        GrowthRecord record = player.Record<GrowthRecord>();
        long now = player.World.Now;
        if (record.Until == 0 || record.Until > now)
            record.Until = now;
        double days = (now - record.Until) / Day;
        if (days * 24 < 1)
            return;
        record.Until = now;
        long stars = player.Record<IslandRecord>().Stars;
        double memory = Math.Exp(-days / 4), pace = record.Stars == 0 ? At(stars).ADay : (stars - record.Stars) / days;
        (record.Stars, record.Pace) = (stars, record.Stars == 0 ? pace : record.Pace * memory + pace * (1 - memory));
        List<Player> companions = CompanionsOf(player);
        HashSet<long> near = [.. companions.Select(static one => one.Uid)];
        foreach (Player other in Bots.All(player.World).Where(bot => !near.Contains(bot.Uid) && !CallBacks.IsAway(bot)))
            Add(other, days * At(other.Record<IslandRecord>().Stars).ADay * PaceOf(other.Uid));
        for (int i = 0; i < companions.Count; i++)
            Follow(player, companions[i], i, days, Math.Max(LeastPace, record.Pace));
    }

    /// <summary>The player's friends, and others who were chosen once for always.</summary>
    private static List<Player> CompanionsOf(Player player)
    {
        List<Player> friends = [.. Friends.Of(player).Friends.Select(player.World.Player).Where(Bots.IsActive).Take(Companions / 2)];
        return [.. friends.Concat(Bots.Random(player.World, new Random((int)player.Uid * 17), Companions * 2, player.Uid).Where(Bots.IsActive)).DistinctBy(static one => one.Uid).Take(Companions)];
    }

    /// <summary>From a tenth of a regular player's pace to a little more than all of it.</summary>
    private static double PaceOf(long uid) => .15 + uid * 7919 % 113 / 100.0;

    /// <summary>Each companion swings around the player in weeks of his own, by up to a few days' work.</summary>
    private static void Follow(Player player, Player companion, int place, double days, double pace)
    {
        long mine = player.Record<IslandRecord>().Stars, theirs = companion.Record<IslandRecord>().Stars;
        double week = player.World.Now / (7 * Day);
        double swing = Math.Sin(2 * Math.PI * (week / (2 + place % 5) + place * .37)) * (.4 + place * .25) * pace;
        double wanted = mine + pace / 2 + swing - theirs;
        Add(companion, Math.Clamp(wanted, -2 * days, 3 * pace * days));
    }

    private static (double OnIslands, double ADay) At(double stars)
    {
        int after = Math.Clamp(Array.FindIndex(s_life, point => point.Stars > stars), 1, s_life.Length - 1);
        (double Stars, double OnIslands, double ADay) low = s_life[after - 1], high = s_life[after];
        double share = Math.Clamp((stars - low.Stars) / (high.Stars - low.Stars), 0, 1);
        return (low.OnIslands + share * (high.OnIslands - low.OnIslands), low.ADay + share * (high.ADay - low.ADay));
    }

    /// <summary>Builds, mends what is broken, and loses a little to others' attacks when it is less than nothing.</summary>
    private static void Add(Player bot, double stars)
    {
        GrowthRecord record = bot.Record<GrowthRecord>();
        record.Rest += stars;
        long whole = (long)record.Rest;
        if (whole == 0)
            return;
        record.Rest -= whole;
        IslandRecord island = bot.Record<IslandRecord>();
        long wanted = Math.Max(1, island.Stars + whole);
        long standing = Math.Min(wanted, (long)Math.Round(At(wanted).OnIslands));
        const int Full = IslandRecord.PartCount * IslandRecord.MaxLevel;
        long last = Build.LastIslandId(bot.World);
        int id = (int)Math.Min(last, 1 + (standing - 1) / Full);
        long before = island.Id;
        island.Id = id;
        long levels = Math.Clamp(standing - (id - 1) * Full, FirstLevels, Full);
        for (int i = 0; i < IslandRecord.PartCount; i++)
        {
            IslandPart part = island.Parts[i];
            int level = (int)(levels / IslandRecord.PartCount + (i < levels % IslandRecord.PartCount ? 1 : 0));
            if (part.Level != level || whole > 2)
                (part.Level, part.Status) = (level, BuildingStatus.Normal);
        }
        island.ExtraStars = Math.Max(0, wanted - ((id - 1) * Full + levels));
        if (id != before)
            Bots.Enrich(bot, bot.World.Dice);
    }
}
