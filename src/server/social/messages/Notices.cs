using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class NoticesRecord
{
    /// <summary>Unix seconds at which the board was written for the player.</summary>
    public long Written { get; set; }
}

/// <summary>
/// The island post greets newcomers, and tells of each event on the day on which it comes for the first time. All clients read one
/// table, so it is written for whoever came last.
/// </summary>
public static class Notices
{
    private const long GreetingSeconds = 2 * Calendar.Day, NewsSeconds = Calendar.Day;
    private const int FirstNews = 100;

    /// <summary>So long a newcomer has enough to look at.</summary>
    private const long FirstEvening = Calendar.Day / 4;

    private static readonly string s_table = Path.GetFileNameWithoutExtension(ConfigKeys.BulletinBoardConfig);

    private static List<Pb.BulletinBoardConfig> Of(Tables tables) => tables.Get<Pb.BulletinBoardConfigAry>(s_table).ary;

    /// <summary>The door shows while there is something to read.</summary>
    internal static JObject? Entry(Player player)
    {
        if (!player.World.Tables.Has(s_table))
            return null;
        if (Write(player))
            player.World.Features.Content.Renew();
        return Of(player.World.Tables).Exists(entry => entry.stime <= player.World.Now && player.World.Now <= entry.etime) ? new JObject { ["id"] = "notice" } : null;
    }

    /// <summary>So that a starting client finds the right board at once.</summary>
    internal static void WriteForTheLast(World world)
    {
        if (world.Tables.Has(s_table) && world.Holders<NoticesRecord>().MaxBy(static player => player.Record<NoticesRecord>().Written) is { } last)
            Write(last);
    }

    /// <returns>Whether it reads differently now.</returns>
    private static bool Write(Player player)
    {
        player.Record<NoticesRecord>().Written = player.World.Now;
        List<Pb.BulletinBoardConfig> before = Of(player.World.Tables), greetings = before.FindAll(static entry => entry.id < FirstNews);
        long came = player.Record<AccountRecord>().Registered;
        var board = new Pb.BulletinBoardConfigAry();
        board.ary.AddRange(NewsFor(player, greetings[0].ver, came + FirstEvening));
        foreach (Pb.BulletinBoardConfig entry in greetings)
            board.ary.Add(Entry(entry.id, entry.title, entry.desc, entry.img, entry.ver, came + FirstEvening, came + GreetingSeconds));
        if (before.Select(static entry => (entry.id, entry.etime)).SequenceEqual(board.ary.Select(static entry => (entry.id, entry.etime))))
            return false;
        player.World.Tables.Set(s_table, board);
        return true;
    }

    private static IEnumerable<Pb.BulletinBoardConfig> NewsFor(Player player, string version, long earliest) => Programme.All
        .Select((id, place) => (Id: id, Place: place, Run: Events.Running(player, id)))
        .Where(news => news.Run is { IsFirst: true } run && run.Since + NewsSeconds > player.World.Now)
        .Select(news => Entry(FirstNews + news.Place, $"Notice.{news.Id}.Title", $"Notice.{news.Id}.Content", $"notice/Events/{news.Id}.png", version,
            Math.Max(news.Run!.Since, earliest), news.Run.Since + NewsSeconds));

    private static Pb.BulletinBoardConfig Entry(int id, string title, string text, string picture, string version, long since, long until) =>
        new() { id = id, title = title, desc = text, img = picture, ver = version, stime = since, etime = until };

    /// <summary>Pictures lie on this server, wherever that is; clients want whole addresses.</summary>
    internal static Pb.BulletinBoardConfigAry? ForClients(Tables tables, Addresses addresses)
    {
        if (!tables.Has(s_table))
            return null;
        var board = new Pb.BulletinBoardConfigAry();
        board.ary.AddRange(Of(tables).Select(entry => Entry(entry.id, entry.title, entry.desc, entry.img is "" || entry.img.Contains("://") ? entry.img : addresses.Content + entry.img,
            entry.ver, entry.stime, entry.etime)));
        return board;
    }
}
