namespace Snoutkin.Server;

/// <summary>The clans of the other inhabitants, and what those do for their own.</summary>
public static class ClanWorld
{
    private const int Small = 43;
    private const int Hour = 3600;
    private const int MostHours = 48;

    private static readonly int[] s_sizes = [Clan.MostMembers, 16, 14, 12, 10, 8, 8, 7, 6, 6];
    private static readonly int[] s_stars = [0, 0, 0, 50, 100];

    private static readonly string[] s_first =
        ["Brave", "Sunny", "Merry", "Salty", "Lucky", "Golden", "Stormy", "Sleepy", "Mighty", "Velvet", "Rusty"];

    private static readonly string[] s_second = ["Snouts", "Sailors", "Corals", "Pirates", "Lanterns"];

    /// <summary>A world without clans gets them; the first is full, the last are only two friends each.</summary>
    public static void Populate(World world, int seed)
    {
        if (world.Holders<ClanRecord>().Any())
            return;
        string[] notices = ChatTalks.In("").Notices;
        var dice = new Random(seed);
        var free = new Queue<Player>(Bots.All(world).OrderBy(_ => dice.Next()));
        for (int i = 0; i < s_sizes.Length + Small; i++)
        {
            int size = i < s_sizes.Length ? s_sizes[i] : 2;
            Clan clan = Clan.Found(free.Dequeue(), NameOf(i), 1 + i * 12 % 29, i % 4 == 3 ? ClanDoor.Asks : ClanDoor.Open, i < s_sizes.Length ? 0 : s_stars[dice.Next(s_stars.Length)]);
            clan.Record.Notice = notices[i % notices.Length];
            for (int m = 1; m < size; m++)
                clan.Admit(free.Dequeue(), m <= Clan.MostViceChiefs && size > 5 ? ClanRank.ViceChief : ClanRank.Member);
            foreach (long uid in clan.Record.Members.Keys.ToList())
                clan.Earn(uid, dice.Next(40, 900));
            clan.Record.LastScore = clan.Record.Score * dice.Next(60, 120) / 100;
        }
    }

    /// <summary>What the inhabitants have written speaks the reader's language.</summary>
    public static string NoticeFor(Player reader, string notice) =>
        Array.IndexOf(ChatTalks.In("").Notices, notice) is >= 0 and var at ? ChatTalks.For(reader).Notices[at] : notice;

    /// <summary>Every pair comes once, and neighbours in the list have different second words.</summary>
    private static string NameOf(int i) => $"{s_first[i % s_first.Length]} {s_second[(i + i / s_first.Length) % s_second.Length]}";

    /// <summary>Plays what the inhabitants have done since the clan was last looked at.</summary>
    public static void Live(Clan clan)
    {
        ClanRecord record = clan.Record;
        long hours = (clan.World.Now - record.LivedUntil) / Hour;
        if (hours < 1)
            return;
        record.LivedUntil = clan.World.Now;
        var dice = new Random((int)(clan.Id * 7919 + clan.World.Now / Hour));
        foreach (long uid in record.Members.Keys.Where(Bots.IsBot).ToList())
            for (long hour = Math.Min(hours, MostHours); hour > 0; hour--)
                if (dice.Next(6) == 0)
                    clan.Earn(uid, dice.Next(5, 30));
    }

    /// <summary>An inhabitant without a clan comes to that of a player: asks, or joins where the door is open.</summary>
    public static void Knock(World world, long clanId)
    {
        if (Clan.Find(world, clanId) is not { IsRunByBots: false, IsFull: false } clan || clan.Record.Door == ClanDoor.Closed)
            return;
        Player? bot = Bots.All(world).Where(one => Clan.Of(one) == null && !clan.Record.Applications.ContainsKey(one.Uid)
            && one.Record<IslandRecord>().Stars >= clan.Record.JoinStar).OrderBy(_ => world.Dice.Next()).FirstOrDefault();
        if (bot != null)
            ClanDoors.Enter(bot, clan);
    }
}
