/*
 * Answers the web form that redeems a gift code: the typed text is looked up in a fixed table,
 * checked against the codes the player has already used, noted there and then paid out through the
 * purse.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class GiftCodesRecord
{
    public List<string> Used { get; set; } = [];
}

/// <summary>Codes that a player can type in for a present, once each.</summary>
public sealed class GiftCodes : IFeature
{
    private const int Invalid = -1;
    private const int AlreadyUsed = 1;

    private static readonly Dictionary<string, (PropertyType Type, long Amount)[]> s_codes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["SNOUTKIN"] = [(PropertyType.Energy, 50), (PropertyType.Money, 500_000)],
        ["OINK"] = [(PropertyType.MiniShield, 3)],
    };

    public static IEnumerable<string> All => s_codes.Keys;

    public void Register(Registry on) => on.Form("code/rewardV4", (player, form) =>
    {
        string code = form.Text("code").Trim();
        if (!s_codes.TryGetValue(code, out (PropertyType Type, long Amount)[]? present))
            throw new Refusal(Invalid);
        List<string> used = player.Record<GiftCodesRecord>().Used;
        // Used keeps the spelling that the player typed, so this check ignores case as the table
        // does: "oink" redeemed once makes "OINK" end in AlreadyUsed.
        if (used.Contains(code, StringComparer.OrdinalIgnoreCase))
            throw new Refusal(AlreadyUsed);
        used.Add(code);
        return new JObject { ["reward"] = present.Select(gift => player.Give(gift.Type, gift.Amount)).ToList().ToJson() };
    });
}
