/*
 * Adds to a player how the friendship came about and the id used for logging in; filled from json
 * through SetData or from player data already at hand.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How two players became friends.</summary>
public enum GameFriendType { Game = 0, Fb = 1, Search = 2, Nearby = 3, Wx = 4, Blibay = 5, QQ = 6, Dungeon = 7 }

public class GameFriendData : PlayerBaseData
{
    /// <summary>
    /// Json.NET creates the object here and then sets its properties, with no choice among the
    /// other constructors.
    /// </summary>
    [JsonConstructor]
    private GameFriendData() { }

    public GameFriendData(JToken? json) => SetData(json);

    public GameFriendData(PlayerBaseData player) : base(player) { }

    public GameFriendData(int uid, string name, string headUrl, SexClassify.Sex sex) : base(uid, name, headUrl, sex) { }

    public GameFriendType FriendType { get; set; }

    /// <summary>The friend's id where they log in.</summary>
    public string SiteUid { get; set; } = "";

    public void SetData(JToken? json)
    {
        SiteUid = JsonUtils.GetString(json, "siteuid");
        FriendType = (GameFriendType)JsonUtils.GetInt(json, "src");
        SetPlayerData(json);
    }
}
