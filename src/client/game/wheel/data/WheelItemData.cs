using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The kinds of slots on the wheel.</summary>
public static class WheelEventType
{
    public const string Money = "money";
    public const string Energy = "tili";
    public const string Attack = "fire";
    public const string Steal = "steal";
    public const string Shield = "shield";
    public const string StarMutiple = "starMutiple";
    public const string WheelScore1 = "WheelScore1";
    public const string WheelScore2 = "WheelScore2";
    public const string WheelScore3 = "WheelScore3";
}

/// <summary>One slot of the wheel.</summary>
public sealed class WheelItemData
{
    public WheelItemData() { }

    public WheelItemData(JToken? json, int index)
    {
        Index = index;
        RewardId = JsonUtils.GetInt(json, "id");
        EventType = JsonUtils.GetString(json, "type");
        Value = JsonUtils.GetInt(json, "value");
    }

    /// <summary>The answer to a spin names the slot by this.</summary>
    public int RewardId { get; set; }

    /// <summary>One of <see cref="WheelEventType"/>.</summary>
    public string EventType { get; set; } = "";

    /// <summary>What the slot pays for a single bet.</summary>
    public int Value { get; set; }

    public int Index { get; set; }
}

/// <summary>Slots that an event turns into others.</summary>
public sealed class WheelExtendGrid
{
    public WheelResultType EventType { get; set; }
    public List<int> Indexs { get; set; } = [];
}

/// <summary>One of the party's wheels has changed.</summary>
public sealed class WheelInfoChangeParam
{
    public int idx;
    public SnoutkinPartyWheelInfo? wheelInfo;
}
