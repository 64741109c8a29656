using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class IslandPart
{
    public int Level { get; set; }
    public BuildingStatus Status { get; set; }
    public bool MiniShield { get; set; }

    /// <summary>An attack finds something to hit here.</summary>
    [JsonIgnore] public bool Stands => Level > 0 && Status != BuildingStatus.Destroy;
}

/// <summary>The island that a player builds on, with its five parts.</summary>
public sealed class IslandRecord
{
    public const int PartCount = 5;
    public const int MaxLevel = 5;

    public int Id { get; set; } = 1;
    public List<IslandPart> Parts { get; set; } = NewParts();

    /// <summary>Stars that come from elsewhere than building.</summary>
    public long ExtraStars { get; set; }

    [JsonIgnore] public long Stars => (Id - 1) * PartCount * MaxLevel + Parts.Sum(part => part.Level) + ExtraStars;

    /// <summary>What stands on later islands counts for more.</summary>
    [JsonIgnore] public long Prosperity => PartCount * MaxLevel * Id * (Id - 1) / 2 + Parts.Where(static part => part.Stands).Sum(part => part.Level) * Id;

    public static List<IslandPart> NewParts() => [.. Enumerable.Range(0, PartCount).Select(_ => new IslandPart())];

    /// <summary>The island as web replies carry it.</summary>
    public JObject ToJson(long shields) => new()
    {
        ["cur_orbelle"] = Id,
        ["building"] = new JArray(Parts.Select(part =>
            new JObject { ["lv"] = part.Level, ["st"] = (int)part.Status, ["mi"] = part.MiniShield ? 1 : 0 })),
        ["star"] = Stars,
        ["shield"] = shields,
    };

    public OrbelleInfo ToMessage() => new()
    {
        CurOrbelle = Id,
        Star = Stars,
        Buildings = { Parts.Select(part => new BuildingInfo { Lv = part.Level, Status = part.Status, IsMiniShieldProtected = part.MiniShield }) },
    };
}
