using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>How much of everything a player owns.</summary>
public sealed class PurseRecord
{
    public Dictionary<PropertyType, long> Amounts { get; set; } = [];

    /// <summary>Unix seconds of the last prize.</summary>
    public long Prized { get; set; }
}

/// <summary>Reading, paying and receiving, the same for every feature.</summary>
public static class Purse
{
    public static long Amount(this Player player, PropertyType type)
    {
        if (type == PropertyType.Energy)
            Energy.Regain(player);
        return player.Record<PurseRecord>().Amounts.GetValueOrDefault(type);
    }

    public static void SetAmount(this Player player, PropertyType type, long amount)
    {
        player.Record<PurseRecord>().Amounts[type] = Math.Max(0, amount);
        if (type == PropertyType.Energy)
            Energy.Regain(player);
    }

    /// <summary>Takes the price, or refuses with the code when the player has less.</summary>
    public static void Pay(this Player player, PropertyType type, long price, ERROR code)
    {
        long held = player.Amount(type);
        if (price < 0 || held < price)
            throw new Refusal((int)code);
        player.SetAmount(type, held - price);
    }

    /// <summary>Gives the amount and returns the record that tells the client about it, new total included.</summary>
    public static Reward Give(this Player player, PropertyType type, long amount, long id = 0)
    {
        player.Record<PurseRecord>().Prized = player.World.Now;
        return Earn(player, type, amount, id);
    }

    /// <summary>The same for what comes with every other spin and is no prize to admire.</summary>
    public static Reward Earn(this Player player, PropertyType type, long amount, long id = 0)
    {
        if (player.World.Features.Givers.TryGetValue(type, out Func<Player, Reward, Reward>? give))
            return give(player, new Reward { PropID = type, Incr = amount, ID = id });
        // More than can be counted stays the most that can be.
        long total = (long)Int128.Min((Int128)player.Amount(type) + amount, long.MaxValue);
        player.SetAmount(type, total);
        return new Reward { PropID = type, Incr = amount, Total = total, ID = id };
    }

    /// <summary>Gives what a table promises: each entry's kind and amount.</summary>
    public static List<Reward> Give(this Player player, IEnumerable<Reward> promised) =>
        [.. promised.Select(reward => player.Give(reward.PropID, reward.Incr, reward.ID))];

    /// <summary>Everything once, with its whole amount.</summary>
    public static IEnumerable<Reward> Merge(this IEnumerable<Reward> rewards) => rewards.GroupBy(static reward => (reward.PropID, reward.ID))
        .Select(static same => new Reward { PropID = same.Key.PropID, ID = same.Key.ID, Incr = same.Sum(static reward => reward.Incr) });

    /// <summary>The form in which web replies carry rewards: what was gained, and the new totals.</summary>
    public static JObject ToJson(this IReadOnlyCollection<Reward> rewards) => new()
    {
        ["reward"] = new JArray(rewards.Select(reward =>
            new JObject { ["type"] = PropertyNames.GetPropertyName(reward.PropID), ["num"] = reward.Incr, ["param"] = reward.ID })),
        ["amount"] = new JArray(rewards.Select(reward =>
            new JObject { ["type"] = PropertyNames.GetPropertyName(reward.PropID), ["num"] = reward.Total })),
    };

    /// <summary>The form of the newer web replies: the reward messages with their own field names and plain numbers.</summary>
    public static JArray ToJsonRecords(this IEnumerable<Reward> rewards) => new(rewards.Select(reward => new JObject
    {
        ["PropID"] = (int)reward.PropID,
        ["Incr"] = reward.Incr,
        ["Total"] = reward.Total,
        ["Expire"] = reward.Expire,
        ["ID"] = reward.ID,
        ["IsNew"] = reward.IsNew,
        ["InnerReward"] = reward.InnerReward.ToJsonRecords(),
        ["OriginReward"] = reward.OriginReward.ToJsonRecords(),
    }));
}
