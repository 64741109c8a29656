/*
 * Turns the JSON of the message center into typed messages, one class for each kind. ParseData
 * runs down the inheritance chain: an override lets its base read the shared fields first and then
 * adds its own. Setters are private, so the values come from parsing and keep their defaults (0,
 * false, an empty text or list) until then. Some classes add no fields and serve by their type
 * alone, as when MessageItem tests for MessageData_WebShopPass before it activates the pass.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// Differs from a plain PlayerMessageData only in its answer to HasUid, which is asked for by the
/// base and not read from the JSON here.
/// </summary>
public sealed class MessageData_WantedFinish : PlayerMessageData
{
    protected override bool HasUid => true;
}

public sealed class MessageData_AttackDefense : AttackMessageData
{
    /// <summary>The small shield of one part held, not one of the island's.</summary>
    public bool mini { get; private set; }

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        // Sent as a number: 1 gives true, 0 gives false.
        mini = JsonUtils.GetInt(json, "mini") > 0;
    }
}

public sealed class MessageData_AttackDamage : AttackMessageData;
public sealed class MessageData_AttackDestroy : AttackMessageData;

/// <summary>
/// Turns HasUid off, unlike the two attack kinds above, which keep what they inherit.
/// </summary>
public sealed class MessageData_PetDefense : AttackMessageData
{
    protected override bool HasUid => false;
}

public sealed class MessageData_LuckPoolReward : PlayerMessageData;
public sealed class MessageData_WantedByOthers : PlayerMessageData;

public sealed class MessageData_Stole : PlayerMessageData
{
    public long money { get; private set; }

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        money = JsonUtils.GetLong(json, "money");
    }

    /// <summary>
    /// Replaces the inherited way of finding out whether the player is a friend: this kind carries
    /// its own "isFriend" field.
    /// </summary>
    protected override bool ReadFriend(JToken json) => JsonUtils.GetBool(json, "isFriend");
}

public sealed class MessageData_PetStrikeBack : PlayerMessageData
{
    /// <summary>What the pet has brought back, and what was taken.</summary>
    public long petSubMoney { get; private set; }
    public long money { get; private set; }

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        (petSubMoney, money) = (JsonUtils.GetLong(json, "petSubMoney"), JsonUtils.GetLong(json, "money"));
    }
}

public sealed class MessageData_SomeoneHelpWanted : PlayerMessageData
{
    public string tName { get; private set; } = "";
    public long money { get; private set; }

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        (tName, money) = (JsonUtils.GetString(json, "tName"), JsonUtils.GetLong(json, "money"));
    }
}

public sealed class MessageData_FriendsWanted : PlayerMessageData
{
    public string tName { get; private set; } = "";
    public List<RewardItemData> rewards { get; private set; } = [];

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        tName = JsonUtils.GetString(json, "tName");
        rewards = PropertyUtils.ParseRewardJson(JsonUtils.GetJson(json, "reward"));
    }
}

public sealed class MessageData_InviteReward : PlayerMessageData
{
    /// <summary>The friend who came.</summary>
    public int puid { get; private set; }
    /// <summary>
    /// True only when "go" is exactly "invite"; the comparison is case-sensitive, and any other
    /// text gives false.
    /// </summary>
    public bool CanCollect { get; private set; }
    public List<RewardItemData> rewards { get; private set; } = [];

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        puid = JsonUtils.GetInt(json, "puid");
        CanCollect = JsonUtils.GetString(json, "go") == "invite";
        rewards = PropertyUtils.ParseRewardJson(JsonUtils.GetJson(json, "reward"));
    }
}

public sealed class MessageData_RecallReward : PlayerMessageData
{
    public int tili { get; private set; }

    /// <summary>
    /// Overridden as in MessageData_WantedFinish; the rest of the player's data comes from the
    /// base.
    /// </summary>
    protected override bool HasUid => true;

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        tili = JsonUtils.GetInt(json, "tili");
    }
}

/// <summary>Energy, diamonds or coins. The coins come as "reward".</summary>
public sealed class MessageData_SystemReward1 : RewardMessageData
{
    /// <summary>
    /// Builds the list from three plain numbers, where other kinds parse "reward" as a reward
    /// object. Amounts of 0 or less are dropped and the order of the table is kept: tili 5, tmoney
    /// 0 and reward 200 give two items, Energy 5 and then Money 200.
    /// </summary>
    protected override List<RewardItemData> ReadRewards(JToken json) =>
    [
        .. new[] { (PropertyNames.Energy, "tili"), (PropertyNames.Diamond, "tmoney"), (PropertyNames.Money, "reward") }
            .Select(entry => (Name: entry.Item1, Amount: JsonUtils.GetLong(json, entry.Item2)))
            .Where(static entry => entry.Amount > 0)
            .Select(static entry => new RewardItemData(entry.Name, entry.Amount, entry.Amount)),
    ];
}

public sealed class MessageData_SystemReward2 : RewardMessageData;
public sealed class MessageData_CodaShopDelivery : RewardMessageData;
public sealed class MessageData_CoinMinerPropsBack : RewardMessageData;
public sealed class MessageData_CoinMinerRankReward : RewardMessageData;
public sealed class MessageData_WebShopDelivery : RewardMessageData;
/// <summary>
/// Tested by type in MessageItem, so it has to remain a class of its own although it adds nothing.
/// </summary>
public sealed class MessageData_WebShopPass : RewardMessageData;
/// <summary>
/// Derives from MessageData directly, so unlike the kinds above it has no reward list from
/// RewardMessageData.
/// </summary>
public sealed class MessageData_MondayReward : MessageData;

public sealed class MessageData_ClanRankReward : MessageData
{
    public int rank { get; private set; }

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        rank = JsonUtils.GetInt(json, "rank");
    }
}

/// <summary>What a clan has decided; the name is the clan's.</summary>
public abstract class ClanMessageData : MessageData
{
    public string name { get; private set; } = "";

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        name = JsonUtils.GetString(json, "name");
    }
}

public sealed class MessageData_KickOutClan : ClanMessageData;
public sealed class MessageData_ClanApplyPass : ClanMessageData;

/// <summary>
/// Reads from the nested "body" object, with the friend's id one level deeper: body.user.uid and
/// body.dungeonKey. The key is what MessageItem uses both to enter the dungeon and to ask for its
/// reward.
/// </summary>
public abstract class DungeonMessageData : MessageData
{
    /// <summary>The friend in whose dungeon it is.</summary>
    public int uid { get; private set; }
    public string dungeonKey { get; private set; } = "";

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        var body = JsonUtils.GetJson(json, "body");
        uid = JsonUtils.GetInt(JsonUtils.GetJson(body, "user"), "uid");
        dungeonKey = JsonUtils.GetString(body, "dungeonKey");
    }
}

public sealed class MessageData_DungeonInviteNew : DungeonMessageData
{
    /// <summary>Unix seconds.</summary>
    public long createTime { get; private set; }
    /// <summary>
    /// Seconds the invite lasts, counted from createTime; MessageItem compares it with the time
    /// that has passed.
    /// </summary>
    public long remainTime { get; private set; }

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        // The two times lie at different levels: "createtime", all in lower case, beside "body",
        // and "remainTime" inside it.
        createTime = JsonUtils.GetLong(json, "createtime");
        remainTime = JsonUtils.GetLong(JsonUtils.GetJson(json, "body"), "remainTime");
    }
}

public sealed class MessageData_DungeonRewardNew : DungeonMessageData
{
    public string relation { get; private set; } = "";

    public override void ParseData(JToken json)
    {
        base.ParseData(json);
        // The JSON field is called "scene"; the property has another name, so a search for one
        // does not find the other.
        relation = JsonUtils.GetString(JsonUtils.GetJson(json, "body"), "scene");
    }
}
