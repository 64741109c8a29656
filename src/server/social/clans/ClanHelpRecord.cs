namespace Snoutkin.Server;

/// <summary>Something that a member asks the clan for. Its number is made by the client and only counts together with the asker.</summary>
public sealed class ClanRequest
{
    public long Id { get; set; }
    public ModuleType Module { get; set; }
    public PropertyType Property { get; set; }
    public long Kind { get; set; }
    public long Created { get; set; }
    public long Until { get; set; }
    public long Need { get; set; }
    public long Got { get; set; }
    public List<long> Givers { get; set; } = [];
}

/// <summary>One member has given another something.</summary>
public sealed class ClanGift
{
    public long From { get; set; }
    public long To { get; set; }
    public PropertyType Property { get; set; }
    public long Kind { get; set; }
    public long Amount { get; set; }
    public long Time { get; set; }
}

public sealed class ClanHelpRecord
{
    public long Day { get; set; }

    /// <summary>How often the player has asked today, for each kind of help.</summary>
    public Dictionary<ModuleType, int> Asked { get; set; } = [];
    public long EnergyAsked { get; set; }
    public List<ClanRequest> Requests { get; set; } = [];

    /// <summary>The newest first.</summary>
    public List<ClanGift> Gifts { get; set; } = [];
}
