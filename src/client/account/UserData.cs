using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The local player.</summary>
public class UserData
{
    /// <summary>0 before the login.</summary>
    public int Uid { get; set; }

    public string Name { get; set; } = "";

    // The session's keys for web requests.
    public string Mtkey { get; set; } = "";
    public string Skey { get; set; } = "";

    /// <summary>Where notices come from.</summary>
    public List<string> SocketUrlList { get; } = [];

    /// <summary>Server time of the login, in seconds.</summary>
    public long LoginTimeStamp { get; set; }

    /// <summary>0 until the novice guide is done.</summary>
    public int Guide { get; set; }

    public UserPropertyData Energy { get; } = new();
    public UserPropertyData Money { get; } = new();
    public UserPropertyData Shield { get; } = new();
    public UserPropertyData Star { get; } = new();
    public UserPropertyData SnowBall { get; } = new();

    /// <summary>The flag that the player chose; 0 without a choice.</summary>
    public int FlagId { get; set; }

    public IslandData IslandData { get; set; } = new();

    /// <summary>The last island there is.</summary>
    public int MaxIsland { get; set; }

    public JToken? LoginRspJson { get; set; }
    public JToken? ChatJson { get; set; }
}

/// <summary>An amount that the player has.</summary>
public sealed class UserPropertyData
{
    public long Value { get; set; }
}
