namespace Snoutkin.Server;

/// <summary>What a player has in the dungeon: bosses of the own, calls of others, prizes that wait.</summary>
public sealed class DungeonRecord
{
    /// <summary>The day, counted since 1970, that the free summons belong to.</summary>
    public long Day { get; set; }
    public int FreeUsed { get; set; }

    /// <summary>When the shells were last filled up, in Unix seconds.</summary>
    public long Loaded { get; set; }
    public bool HasFought { get; set; }

    /// <summary>The newest last.</summary>
    public List<DungeonFight> Fights { get; set; } = [];
    public List<DungeonCall> Calls { get; set; } = [];
    public List<DungeonPrize> Prizes { get; set; } = [];
}

/// <summary>One summoned boss.</summary>
public sealed class DungeonFight
{
    public string Key { get; set; } = "";

    /// <summary>When the boss runs away, in Unix seconds.</summary>
    public long Until { get; set; }
    public long Hp { get; set; }
    public int ClanCalls { get; set; }

    /// <summary>Until when somebody is sure to shoot by himself, in Unix seconds.</summary>
    public long BusyUntil { get; set; }
    public Dictionary<long, DungeonFighter> Fighters { get; set; } = [];
}

public sealed class DungeonFighter
{
    /// <summary>Every shot must bring it along.</summary>
    public string Sign { get; set; } = "";
    public Pb.DungeonShotScene Scene { get; set; }
    public long Damage { get; set; }
}

/// <summary>Somebody asks for help.</summary>
public sealed class DungeonCall
{
    public string Key { get; set; } = "";

    /// <summary>Unix seconds.</summary>
    public long Time { get; set; }
}

/// <summary>What a beaten boss has left for one of those who shot it.</summary>
public sealed class DungeonPrize
{
    public string Key { get; set; } = "";

    /// <summary>Unix seconds.</summary>
    public long Time { get; set; }
    public Pb.DungeonShotScene Scene { get; set; }
    public Dictionary<PropertyType, long> Things { get; set; } = [];
}
