namespace Snoutkin.Server;

/// <summary>Who a player is, as others see it.</summary>
public sealed class AccountRecord
{
    public string Name { get; set; } = "";

    /// <summary>The number of a built-in picture.</summary>
    public int Picture { get; set; }

    /// <summary>The picture of the outside account, a file among the content; it goes before the built-in one.</summary>
    public string Face { get; set; } = "";
    public int Frame { get; set; }
    public int Flag { get; set; } = 1;

    /// <summary>As clients write it: "en_us".</summary>
    public string Language { get; set; } = "";
    public bool IsFemale { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Registered { get; set; }
    public bool HasLoggedIn { get; set; }
    public bool GuideComplete { get; set; }

    /// <summary>The outside account that a guest has been linked to.</summary>
    public int LoginType { get; set; }
    public bool BindRewardWaits { get; set; }
}
