/*
 * Builds the JSON text that goes with a chat message. The sender's card is written as JSON,
 * encoded as a whole and put under "ext", while a feature's own data stands beside it, not encoded
 * by this step, under "append".
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What goes with every message: who the sender is, and what a feature adds.</summary>
public static class ChatCard
{
    public static string Write(PlayerBaseData player, JToken? append, string limitVersion)
    {
        // A player without a HeadUrl gets a path made from the default picture's number: 3 gives
        // "head/3".
        var card = new JObject
        {
            ["name"] = player.Name,
            ["fbpic"] = string.IsNullOrEmpty(player.HeadUrl) ? "head/" + player.HeadDefaultId.ToString(CultureInfo.InvariantCulture) : player.HeadUrl,
            ["star"] = player.StarNum,
            ["picFrameId"] = player.PicFrameId,
            ["isvip1"] = player.IsVip ? 1 : 0,
            ["isSvip"] = player.IsSVIP,
            ["sex"] = player.Sex == SexClassify.Sex.male ? "m" : "f",
        };
        // Without a limit the key is left out altogether, as "append" is below when there is
        // nothing to add.
        if (limitVersion.Length > 0)
            card["version"] = limitVersion;
        var extra = new JObject { ["ext"] = Utils.EncodeChatData(card.ToString(Formatting.None)) };
        if (append != null)
            extra["append"] = append;
        return extra.ToString(Formatting.None);
    }
}
