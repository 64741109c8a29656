/*
 * Copies the numbers once from the "petConditionCfg" object; they never change afterwards, and
 * PetRuntimeData puts a new object in place when an answer brings new conditions.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What it takes to hatch one more pet.</summary>
public sealed class PetConditionConf(JToken? json)
{
    public int CoolDownTime { get; } = JsonUtils.GetInt(json, "cdTime");
    public int PetFeedExp { get; } = JsonUtils.GetInt(json, "petFeedExp");
    /// <summary>
    /// Count and percent sit one level deeper, in "invite".
    /// </summary>
    public int InviteCount { get; } = JsonUtils.GetInt(JsonUtils.GetJson(json, "invite"), "count");
    public int InvitePercent { get; } = JsonUtils.GetInt(JsonUtils.GetJson(json, "invite"), "percent");
    public int Water { get; } = JsonUtils.GetInt(json, "water");

    /// <summary>Diamonds.</summary>
    public int PetCost { get; } = JsonUtils.GetInt(json, "petCost");
}
