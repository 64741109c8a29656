/*
 * Runs two gift boxes over form requests: detail tells their state, pop notes that a film has
 * begun, and reward opens the box and draws one prize. GiftBoxesRecord links these steps: a box
 * opens only if its name is in Offered and its time in ReadyAt has come, and opening uses up the
 * one and renews the other. Adverts lists the boxes through Scenes, but their claims are settled
 * here.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class GiftBoxesRecord
{
    /// <summary>Unix seconds from which on each box may be opened again.</summary>
    public Dictionary<string, long> ReadyAt { get; set; } = [];

    /// <summary>Boxes whose film has begun.</summary>
    public HashSet<string> Offered { get; set; } = [];
}

/// <summary>Two boxes, each opened by a film. Then it rests for some hours.</summary>
public sealed class GiftBoxes : IFeature
{
    public const string Id = "adGiftBox";

    private sealed record Prize(PropertyType Type, long Amount);

    /// <summary>
    /// Rest is in seconds, so 4 * Hour is 14,400. Open draws evenly from Prizes: each of four comes
    /// up one time in four.
    /// </summary>
    private sealed record Box(string Name, long Rest, Prize[] Prizes);

    private const int FirstIsland = 2;
    private const long Hour = 3600;

    /// <summary>
    /// The names are keys in GiftBoxesRecord and come back from the client in the form, so a
    /// renamed box would lose its rest and its offer.
    /// </summary>
    private static readonly Box[] s_boxes =
    [
        new("adGiftBox1", 4 * Hour, [new(PropertyType.Energy, 8), new(PropertyType.Money, 400_000), new(PropertyType.Diamond, 4), new(PropertyType.PetSnacks, 1)]),
        new("adGiftBox2", 10 * Hour, [new(PropertyType.Energy, 15), new(PropertyType.Money, 1_000_000), new(PropertyType.Diamond, 10), new(PropertyType.MiniShield, 1)]),
    ];

    /// <summary>The boxes among the places that offer films. The film needs no further question: the player has tapped the box.</summary>
    internal static IEnumerable<AdvertisingSceneInfo> Scenes => s_boxes.Select(static (box, i) =>
        new AdvertisingSceneInfo { SceneID = 50 + i, Name = box.Name, CanWatch = true, DailyPopLimit = -1, DailyRewardLimit = -1 });

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Left, static player =>
            player.Record<AccountRecord>().GuideComplete && player.Record<IslandRecord>().Id >= FirstIsland ? new JObject { ["id"] = Id } : null);
        on.Form("videoAD/detail", static (player, _) => new JObject { ["data"] = Info(player) });
        on.Form("videoAD/pop", static (player, form) =>
        {
            // Offered is a set: several pops before an opening still allow just one.
            player.Record<GiftBoxesRecord>().Offered.Add(Find(form).Name);
            return [];
        });
        on.Form("videoAD/reward", Open);
    }

    private static Box Find(Form form) => Array.Find(s_boxes, box => box.Name == form.Text("name")) ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>
    /// Seconds left, never below zero. A box that was never opened has no entry, which reads as 0
    /// and makes it ready.
    /// </summary>
    private static long RestOf(Player player, Box box) => Math.Max(0, player.Record<GiftBoxesRecord>().ReadyAt.GetValueOrDefault(box.Name) - player.World.Now);

    /// <summary>
    /// Both the list in Info and the payment in Open use this, so the amount shown and the amount
    /// given follow the same rule.
    /// </summary>
    private static long AmountOf(Player player, Prize prize) => prize.Type == PropertyType.Money ? Coins.Scale(player, prize.Amount) : prize.Amount;

    private static JObject Info(Player player) => new()
    {
        ["giftBoxInfo"] = new JArray(s_boxes.Select(box => new JObject
        {
            ["giftBoxID"] = box.Name, ["giftBoxCDTime"] = RestOf(player, box), ["giftBoxRewardNum"] = 1,
            ["giftBoxRewardList"] = new JArray(box.Prizes.Select(prize =>
                new JObject { ["Key"] = PropertyNames.GetPropertyName(prize.Type), ["Num"] = AmountOf(player, prize), ["Param"] = 0 })),
        })),
    };

    /// <summary>One film opens a box once.</summary>
    private static JObject Open(Player player, Form form)
    {
        Box box = Find(form);
        GiftBoxesRecord record = player.Record<GiftBoxesRecord>();
        // The rest is tested first, and the || then skips Remove, so a claim that comes too early
        // does not use up the offer.
        if (RestOf(player, box) > 0 || !record.Offered.Remove(box.Name))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // Set before Info is merged in below, so that the answer already shows the new rest.
        record.ReadyAt[box.Name] = player.World.Now + box.Rest;
        Prize prize = box.Prizes[player.World.Dice.Next(box.Prizes.Length)];
        JObject data = new List<Reward> { player.Give(prize.Type, AmountOf(player, prize)) }.ToJson();
        data.Merge(Info(player));
        return new JObject { ["data"] = data };
    }
}
