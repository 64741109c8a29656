using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Somebody who has attacked or raided the player, and how often.</summary>
public sealed class BadGuysData : PlayerBaseData
{
    public BadGuysData(JToken? json) : base(json)
    {
        Attack = JsonUtils.GetInt(json, "attack");
        Steal = JsonUtils.GetInt(json, "steal");
        CanTj = JsonUtils.GetInt(json, "canTj");
    }

    public int Attack { get; }
    public int Steal { get; }

    /// <summary>1 while a warrant can be put on them, 0 when not.</summary>
    public int CanTj { get; set; }
    public int Hatred => Math.Max(Attack, Steal);
}
