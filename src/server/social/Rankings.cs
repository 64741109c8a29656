/*
 * Answers two ranking requests by sorting afresh each time, with no ranking stored. Stars chooses
 * a circle of players by the form's type, ranks it by island stars and gives the player's own
 * place beside the top rows. Clans lists the clans by activeness.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Who has the most stars.</summary>
public sealed class Rankings : IFeature
{
    private const int Rows = 50;
    /// <summary>
    /// Players whose numbers leave the same remainder are local to each other: 10 and 14 both leave
    /// 2.
    /// </summary>
    private const int Regions = 4;

    public void Register(Registry on)
    {
        on.Form(URLs.RankGet, Stars);
        on.Form(URLs.FamilyGet, (player, _) => new JObject { ["data"] = new JObject { ["list"] = Clans(player.World) } });
    }

    private static JArray Clans(World world) =>
        new(Clan.All(world).OrderByDescending(static clan => clan.Record.Activeness).Take(Rows).Select(static (clan, index) => new JObject
        {
            ["familyId"] = clan.Id,
            ["name"] = clan.Record.Name,
            ["patriarchName"] = clan.World.Player(clan.Chief).Record<AccountRecord>().Name,
            ["icon"] = clan.Record.Icon,
            ["rank"] = index + 1,
            ["activeness"] = clan.Record.Activeness,
            ["level"] = clan.Level,
        }));

    private static JObject Stars(Player player, Form form)
    {
        IEnumerable<Player> all = form.Text("type") switch
        {
            "friend" => Friends.Of(player).Friends.Append(player.Uid).Select(player.World.Player),
            "local" => player.World.Holders<AccountRecord>().Where(other => other.Uid == player.Uid || other.Uid % Regions == player.Uid % Regions),
            _ => player.World.Holders<AccountRecord>(),
        };
        // Accounts without a registration time drop out. Equal stars go by the lower number, so
        // ties do not swap places between requests.
        List<Player> ranked = [.. all.Where(other => other.Record<AccountRecord>().Registered != 0)
            .OrderByDescending(other => other.Record<IslandRecord>().Stars).ThenBy(other => other.Uid)];
        // Index 49 is told as place 50 and index 50 as -1. A player who is missing from the
        // ranking has index -1, which is told as 0.
        int self = ranked.FindIndex(other => other.Uid == player.Uid);
        return new JObject
        {
            ["self"] = self < Rows ? self + 1 : -1,
            ["list"] = new JArray(ranked.Take(Rows).Select((other, index) => Row(other, index + 1))),
        };
    }

    private static JObject Row(Player player, int rank)
    {
        JObject row = PlayerCard.ToJson(player);
        row["rank"] = rank;
        row["prosperity"] = player.Record<IslandRecord>().Prosperity;
        return row;
    }
}
