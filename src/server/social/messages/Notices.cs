using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The bulletin board: its entries stand in a table, its door shows while one of them is valid.</summary>
public sealed class Notices : IFeature
{
    private static readonly string s_table = Path.GetFileNameWithoutExtension(ConfigKeys.BulletinBoardConfig);

    public void Register(Registry on) => on.Activity(ActivityPlace.Activity, static player =>
        player.World.Tables.Has(s_table) && Of(player.World.Tables).ary.Exists(entry => entry.stime <= player.World.Now && player.World.Now <= entry.etime)
            ? new JObject { ["id"] = "notice" }
            : null);

    private static Pb.BulletinBoardConfigAry Of(Tables tables) => tables.Get<Pb.BulletinBoardConfigAry>(s_table);

    /// <summary>Pictures lie on this server, wherever that is; clients want whole addresses.</summary>
    internal static void Address(Tables tables, Addresses addresses)
    {
        if (tables.Has(s_table))
            foreach (Pb.BulletinBoardConfig entry in Of(tables).ary.Where(static entry => entry.img.Length > 0 && !entry.img.Contains("://")))
                entry.img = addresses.Content + entry.img;
    }
}
