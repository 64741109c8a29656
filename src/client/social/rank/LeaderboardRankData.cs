/*
 * Turns one JSON entry of a ranking into a row object, with one class for players and one for
 * clans. A row starts with harmless defaults and is filled by Parse, which reads each value by its
 * key, so a second Parse overwrites the first. A player's row also leans on GameFriendMgr for the
 * base data, while a clan's row stands on its JSON alone.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A player's row in a ranking.</summary>
public sealed class LeaderboardRankData
{
    public PlayerBaseData BaseData { get; set; } = new();
    public string siteuid { get; set; } = "";
    public string nick { get; set; } = "";
    public string lang { get; set; } = "";

    /// <summary>From 1.</summary>
    public int rank { get; set; }
    public int isAgree { get; set; }
    public int isInstallKakao { get; set; }
    public int prosperity { get; set; }
    public long score { get; set; }
    public bool IsSVIP { get; set; }

    public void Parse(JToken? json)
    {
        // A friend's data comes from GameFriendMgr, anybody else's is built from this JSON. No
        // copy is made here, so the star count below is written into the very object the manager
        // hands out; the number it already has is passed as the fallback for a missing "star".
        BaseData = GameFriendMgr.Instance.GetFriendData(JsonUtils.GetInt(json, "uid"), out var friend) ? friend : new PlayerBaseData(json);
        // The own list of friends tells how it was at the login; the place in the ranking follows from the stars of now.
        BaseData.StarNum = JsonUtils.GetInt(json, "star", BaseData.StarNum);
        (siteuid, nick, lang) = (JsonUtils.GetString(json, "siteuid"), JsonUtils.GetString(json, "nick"), JsonUtils.GetString(json, "lang"));
        (rank, prosperity, score) = (JsonUtils.GetInt(json, "rank"), JsonUtils.GetInt(json, "prosperity"), JsonUtils.GetLong(json, "score"));
        (isAgree, isInstallKakao) = (JsonUtils.GetInt(json, "isAgree"), JsonUtils.GetInt(json, "isInstallKakao"));
        IsSVIP = JsonUtils.GetBool(json, "isSvip");
    }
}

/// <summary>A clan's row.</summary>
public sealed class LeaderboardClanData
{
    public int familyId { get; private set; }
    public string name { get; private set; } = "";
    public string patriarchName { get; private set; } = "";
    public int icon { get; private set; } = 1;
    public int rank { get; private set; }

    /// <summary>What the clans are ranked by.</summary>
    public int activeness { get; private set; }
    public int updateTime { get; private set; }
    public int level { get; private set; }

    public void Parse(JToken? json)
    {
        (familyId, name, patriarchName) = (JsonUtils.GetInt(json, "familyId"), JsonUtils.GetString(json, "name"), JsonUtils.GetString(json, "patriarchName"));
        // Keeps the icon at 1 or above: 0 becomes 1, 7 stays 7.
        icon = Math.Max(1, JsonUtils.GetInt(json, "icon"));
        (rank, activeness) = (JsonUtils.GetInt(json, "rank"), JsonUtils.GetInt(json, "activeness"));
        (updateTime, level) = (JsonUtils.GetInt(json, "updateTime"), JsonUtils.GetInt(json, "level"));
    }
}
