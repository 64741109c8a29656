/*
 * Adds up what a player spends during a run and opens gifts at fixed amounts of dollars. Count
 * collects cents in the record, Detail shows the ladder, and Claim gives one tier at a time and
 * remembers it. A tier reached but not claimed lights the mark on the event's entry and is sent by
 * mail once the run is over. Tiers are known by their index in s_tiers, in the record as well as
 * in requests.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class RechargeRecord : RunRecord
{
    public long Cents { get; set; }
    /// <summary>
    /// Holds indices into s_tiers, so changing the order of the tiers would change what a stored
    /// claim means.
    /// </summary>
    public HashSet<int> Claimed { get; set; } = [];
}

/// <summary>For three days in ten, what is bought for money fills a ladder of gifts. The money is for show, as in the shop.</summary>
public sealed class Recharge : IFeature
{
    public const string Id = "recharge";
    private const string Currency = " USD";

    /// <summary>
    /// Amounts of Money are only a base, which RewardsOf scales for the player; the others are
    /// given as they stand.
    /// </summary>
    private static readonly (int Dollars, (PropertyType Type, long Amount)[] Rewards)[] s_tiers =
    [
        (2, [(PropertyType.Energy, 30), (PropertyType.Money, 2_000_000)]),
        (5, [(PropertyType.Energy, 60), (PropertyType.MiniShield, 2)]),
        (10, [(PropertyType.Diamond, 60), (PropertyType.Money, 6_000_000)]),
        (20, [(PropertyType.Energy, 200), (PropertyType.Diamond, 100)]),
        (50, [(PropertyType.Energy, 500), (PropertyType.Diamond, 300), (PropertyType.Money, 30_000_000)]),
    ];

    public void Register(Registry on)
    {
        on.Always(Id, Calendar.CompetitionIsland, 3 * Calendar.Day, when: static player => Events.HasRested(player, Id, 7 * Calendar.Day));
        on.Rest<RechargeRecord>(Id, static (player, record) => Enumerable.Range(0, s_tiers.Length).Where(tier => IsOpen(record, tier))
            .SelectMany(tier => RewardsOf(player, tier)).Select(static reward => new Reward { PropID = reward.Type, Incr = reward.Amount }), "Mail.Recharge");
        on.Activity(ActivityPlace.Activity, static player =>
        {
            JObject? entry = Events.Entry(player, Id);
            // The entry is null while there is nothing to show, and is tested first so that the
            // record is read only when there is an entry to mark.
            if (entry != null && Enumerable.Range(0, s_tiers.Length).Any(tier => IsOpen(Of(player), tier)))
                entry["redStatus"] = 1;
            return entry;
        });
        on.Detail(Id, Detail);
        on.Form("action/reward", Claim);
    }

    /// <summary>
    /// Purchases outside a run are dropped and do not count towards the next one.
    /// </summary>
    public static void Count(Player player, long cents)
    {
        if (Events.Running(player, Id) != null)
            Of(player).Cents += cents;
    }

    private static RechargeRecord Of(Player player) =>
        Events.Running(player, Id) is { } run ? player.Record<RechargeRecord>(run) : player.Record<RechargeRecord>();

    /// <summary>As the ladder shows it: in whole dollars.</summary>
    private static bool IsReached(RechargeRecord record, int tier) => Math.Round(record.Cents / 100m) >= s_tiers[tier].Dollars;
    /// <summary>
    /// Reached goes by rounded dollars: 499 cents round to 5 and open the second tier, while 450
    /// round to 4, since a half goes to the even number.
    /// </summary>
    private static bool IsOpen(RechargeRecord record, int tier) => IsReached(record, tier) && !record.Claimed.Contains(tier);

    /// <summary>
    /// Mail, ladder and claim all take their amounts from here, so what is shown and what is paid
    /// follow the same rule.
    /// </summary>
    private static IEnumerable<(PropertyType Type, long Amount)> RewardsOf(Player player, int tier) =>
        s_tiers[tier].Rewards.Select(reward => (reward.Type, reward.Type == PropertyType.Money ? Coins.Scale(player, reward.Amount) : reward.Amount));

    /// <summary>
    /// A tier is 2 when claimed, 1 when reached and 0 otherwise. Claimed is asked first, because a
    /// claimed tier is reached as well. The total keeps its cents, 4.99 for 499.
    /// </summary>
    private static JObject Detail(Player player)
    {
        RechargeRecord record = Of(player);
        return new JObject
        {
            ["userData"] = new JObject
            {
                ["total"] = record.Cents / 100m,
                ["reward"] = new JArray(s_tiers.Select((_, tier) => record.Claimed.Contains(tier) ? 2 : IsReached(record, tier) ? 1 : 0)),
            },
            ["rewardData"] = new JObject
            {
                ["currency"] = Currency,
                ["data"] = new JArray(s_tiers.Select((tier, i) => new JObject
                {
                    ["dollar"] = tier.Dollars,
                    ["reward"] = new JObject(RewardsOf(player, i).Select(static reward => new JProperty(PropertyNames.GetPropertyName(reward.Type), reward.Amount))),
                })),
            },
        };
    }

    private static JObject Claim(Player player, Form form)
    {
        // A missing index becomes -1 and is refused with the others out of range.
        int tier = (int)form.Number("index", -1);
        if (form.Text("id") != Id || tier < 0 || tier >= s_tiers.Length)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Unlike Of, which falls back to a record without a run, a claim requires a running event.
        RechargeRecord record = player.Record<RechargeRecord>(Events.Require(player, Id));
        if (!IsReached(record, tier))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // Comes after the test for reached, so a refused tier is not marked. Add is false for a
        // tier already in the set, which keeps a gift from being given twice.
        if (!record.Claimed.Add(tier))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // ToList gives the rewards right here, and just once, before the answer is made of them.
        return new JObject { ["data"] = new JObject { ["reward"] = RewardsOf(player, tier).Select(reward => player.Give(reward.Type, reward.Amount)).ToList().ToJson() } };
    }
}
