/*
 * Gathers one player's account, island, clan and membership values into a new JSON object under
 * the keys that web replies use. Profile takes the result and adds more keys to it.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>A player as others see them, in the form of the web replies.</summary>
public static class PlayerCard
{
    public static JObject ToJson(Player player)
    {
        AccountRecord account = player.Record<AccountRecord>();
        // A player without a clan has null here, and the card then carries id 0, an empty name and
        // icon 1.
        Clan? clan = Clan.Of(player);
        return new JObject
        {
            ["uid"] = player.Uid,
            ["name"] = account.Name,
            ["cur_pic"] = account.Picture.ToString(),
            ["fbpic"] = TestPersons.AddressOf(player.World, account),
            ["isvip1"] = Vip.IsMember(player) ? 1 : 0,
            ["isSvip"] = Membership.IsMember(player),
            ["picFrameId"] = account.Frame,
            ["cur_flag"] = account.Flag,
            ["star"] = player.Record<IslandRecord>().Stars,
            ["sex"] = account.IsFemale ? "f" : "m",
            ["platType"] = account.LoginType,
            ["familyId"] = clan?.Id ?? 0,
            ["familyName"] = clan?.Record.Name ?? "",
            ["familyIcon"] = clan?.Record.Icon ?? 1,
        };
    }
}
