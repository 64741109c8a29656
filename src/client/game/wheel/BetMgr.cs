using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class BetMgr : MonoSingleton<BetMgr>
{
    /// <summary>The rows of the normal table; null without any.</summary>
    public JToken? GetBetMultipleConfig() =>
        ToRows((ConfigCenterMgr.Instance.GetConfig(ConfigKeys.SnoutkinBetMultipleConfig) as SnoutkinBetMultipleConfigAry)?.Ary);

    private static JArray? ToRows(IEnumerable<SnoutkinBetMultipleConfig>? table)
    {
        var rows = new JArray((table ?? []).Select(static row => new JObject
        {
            ["minStamina"] = row.MinStamina,
            ["minOrbelle"] = row.MinOrbelle,
            ["multiple"] = row.Multiple,
        }));
        return rows.Count > 0 ? rows : null;
    }
}
