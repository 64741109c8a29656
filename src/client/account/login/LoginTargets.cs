/*
 * Translates the server's reply about raid and attack targets into the key names used in the login
 * data. AddTo is the entry and writes into the given login object: the raid targets, the king
 * under the wheel's entry, and the attack target with its player lists. The Parse methods build
 * new objects and leave the login data alone. Value types differ between them for similar fields,
 * so a reader of one shape can't be assumed to fit another.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Puts the raid and the attack that the player left into the login data, under the names that those read.</summary>
public static class LoginTargets
{
    public static void AddTo(JObject login, JToken reply)
    {
        // Made into a list because it is counted, logged and then walked again.
        var targets = JsonUtils.GetArray(reply, "StealTarget").ToList();
        Debug.Log("---> stealInfoList len: " + targets.Count);
        // With no targets the key is still written, holding a JSON null rather than an empty
        // array.
        login["stealTarget"] = targets.Count == 0 ? null : new JArray(targets.Select(static (target, _) => ParseStealTarget(target)));
        if (JsonUtils.GetJson(reply, "StealKingInfo") is JObject king)
        {
            // An existing wheel object keeps its other entries; one is made only when the key is
            // missing or holds something else. Without a king in the reply the wheel is not
            // touched.
            if (login["zhuanpan"] is not JObject wheel)
                login["zhuanpan"] = wheel = [];
            wheel["stealTarget"] = ParseStealKing(king);
        }
        // Overwrites any earlier target, with null when the reply has none, so an old attack can't
        // linger in the login data.
        login["fireTarget"] = JsonUtils.GetJson(reply, "FireTarget") is JObject fire ? ParseFireTarget(fire) : null;
    }

    /// <summary>
    /// Values are passed on as the tokens they are, without conversion. Json.NET clones a token
    /// that already has a parent, so the reply keeps its own.
    /// </summary>
    private static JObject ParseStealTarget(JToken target) => new()
    {
        ["orbelle"] = new JObject
        {
            ["cur_orbelle"] = target["CurOrbelle"],
            ["building"] = ParseBuildingInfo(JsonUtils.GetArray(target, "Buildings")),
            ["index"] = target["TargetIndex"],
        },
    };

    /// <summary>
    /// The mini shield becomes 1 or 0, while level and status stay as they came. The buildings in
    /// ParseFireTarget are built separately: they are read as integers and have no "mi".
    /// </summary>
    public static JArray ParseBuildingInfo(IEnumerable<JToken> buildings) => new(buildings.Select(static b => new JObject
    {
        ["lv"] = b["Lv"],
        ["st"] = b["Status"],
        ["mi"] = JsonUtils.GetBool(b, "IsMiniShieldProtected") ? 1 : 0,
    }));

    /// <summary>
    /// All fields are read as strings, the VIP flags and the money too. The VIP key is IsVip here,
    /// but IsVIP in the attack data.
    /// </summary>
    private static JObject ParseStealKing(JToken king) => new()
    {
        ["name"] = JsonUtils.GetString(king, "Name"),
        ["fbpic"] = JsonUtils.GetString(king, "FBAvatar"),
        ["cur_pic"] = JsonUtils.GetString(king, "DefalutAvatar"),
        ["picFrameId"] = JsonUtils.GetString(king, "AvatarFrameID"),
        ["isvip1"] = JsonUtils.GetString(king, "IsVip"),
        ["isSvip"] = JsonUtils.GetString(king, "IsSvip"),
        ["money"] = JsonUtils.GetString(king, "Money"),
        ["isChanged"] = JsonUtils.GetString(king, "IsChanged"),
    };

    private static JObject ParseFireTarget(JToken fire)
    {
        // The reply spreads one target over three places: the player is in TargetItem, the island
        // in Orbelle, and the player lists lie beside them in the fire object itself.
        var item = JsonUtils.GetJson(fire, "TargetItem");
        var island = JsonUtils.GetJson(fire, "Orbelle");
        return new JObject
        {
            ["uid"] = JsonUtils.GetString(item, "UID"),
            ["name"] = JsonUtils.GetString(item, "Name"),
            ["cur_pic"] = JsonUtils.GetString(item, "DefalutAvatar"),
            ["cur_flag"] = JsonUtils.GetInt(item, "CurFlag"),
            ["fbpic"] = JsonUtils.GetString(item, "FBAvatar"),
            ["picFrameId"] = JsonUtils.GetInt(item, "AvatarFrameID"),
            ["familyId"] = JsonUtils.GetInt(item, "FamilyID"),
            ["familyName"] = JsonUtils.GetString(item, "FamilyName"),
            ["isvip1"] = JsonUtils.GetBool(item, "IsVIP"),
            ["isSvip"] = JsonUtils.GetBool(item, "IsSvip"),
            ["familyIcon"] = JsonUtils.GetInt(item, "FamilyIcon"),
            ["star"] = JsonUtils.GetInt(item, "Star"),
            ["orbelle"] = new JObject
            {
                ["cur_orbelle"] = JsonUtils.GetInt(island, "CurOrbelle"),
                ["Star"] = JsonUtils.GetInt(island, "Star"),
                ["building"] = new JArray(JsonUtils.GetArray(island, "Buildings").Select(static b => new JObject
                {
                    ["lv"] = JsonUtils.GetInt(b, "Lv"),
                    ["st"] = JsonUtils.GetInt(b, "Status"),
                })),
            },
            ["flag"] = JsonUtils.GetBool(item, "HasBuilding") ? 1 : 0,
            ["revenge"] = ParseRevenge(fire),
            ["friend"] = ParsePlayers(fire, "FriendList"),
        };
    }

    /// <summary>
    /// Holds the wanted list under "tongji" and the revenge list under "list". "tongji_reward"
    /// exists only when there is a reward, so readers have to allow for its absence.
    /// </summary>
    public static JObject ParseRevenge(JToken fire)
    {
        var revenge = new JObject { ["tongji"] = ParsePlayers(fire, "WantedList"), ["list"] = ParsePlayers(fire, "RevengeList") };
        // Only the first reward is used. Its PropID decides the name of the single key and its
        // Incr the value.
        if (JsonUtils.GetArray(fire, "WantedReward").FirstOrDefault() is { } reward)
            revenge["tongji_reward"] = new JObject
            {
                [PropertyNames.GetPropertyName((PropertyType)JsonUtils.GetInt(reward, "PropID"))] = JsonUtils.GetLong(reward, "Incr"),
            };
        return revenge;
    }

    /// <summary>
    /// Friends, wanted players and revenge candidates all get the same shape, in the order of the
    /// reply.
    /// </summary>
    private static JArray ParsePlayers(JToken fire, string list) => new(JsonUtils.GetArray(fire, list).Select(ParseFireUserDataInfo));

    /// <summary>
    /// Here "cur_flag" is text, while ParseFireTarget writes it as an integer. "flag" is 1 or 0,
    /// but the VIP fields stay booleans.
    /// </summary>
    public static JObject ParseFireUserDataInfo(JToken player) => new()
    {
        ["uid"] = JsonUtils.GetString(player, "UID"),
        ["name"] = JsonUtils.GetString(player, "Name"),
        ["cur_flag"] = JsonUtils.GetString(player, "CurFlag"),
        ["cur_pic"] = JsonUtils.GetString(player, "DefalutAvatar"),
        ["fbpic"] = JsonUtils.GetString(player, "FBAvatar"),
        ["star"] = JsonUtils.GetInt(player, "Star"),
        ["stealMoney"] = JsonUtils.GetLong(player, "StealMoney"),
        ["attack"] = JsonUtils.GetInt(player, "AttackTimes"),
        ["steal"] = JsonUtils.GetInt(player, "StealTimes"),
        ["familyId"] = JsonUtils.GetInt(player, "FamilyID"),
        ["familyName"] = JsonUtils.GetString(player, "FamilyName"),
        ["familyIcon"] = JsonUtils.GetInt(player, "FamilyIcon"),
        ["isvip1"] = JsonUtils.GetBool(player, "IsVIP"),
        ["isSvip"] = JsonUtils.GetBool(player, "IsSvip"),
        ["flag"] = JsonUtils.GetBool(player, "HasBuilding") ? 1 : 0,
        ["srcuid"] = JsonUtils.GetInt(player, "SrcUID"),
        ["srcname"] = JsonUtils.GetString(player, "SrcName"),
    };
}
