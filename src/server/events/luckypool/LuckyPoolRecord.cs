namespace Snoutkin.Server;

public sealed class PoolBox
{
    /// <summary>Who has burst its balloon; 0 while it is closed.</summary>
    public long Opener { get; set; }
    public PropertyType Type { get; set; }

    /// <summary>Coins are those of the first island until somebody wins them.</summary>
    public long Amount { get; set; }

    /// <summary>The key to the chest lies here; with it the pool is over.</summary>
    public bool IsSuper { get; set; }
}

/// <summary>A player's pool. The other inhabitants' pools stand always, without a run.</summary>
public sealed class LuckyPoolRecord : RunRecord
{
    public List<PoolBox> Boxes { get; set; } = [];

    /// <summary>Unix seconds at which a pool that is over fills again.</summary>
    public long FullAt { get; set; }

    /// <summary>Unix seconds up to which the visits of others have been played.</summary>
    public long Visited { get; set; }

    /// <summary>The day, counted since 1970, for which the player has got darts.</summary>
    public long Day { get; set; }
}

/// <summary>What somebody else's luck brings the owner of a pool.</summary>
public sealed class PoolShareRecord
{
    /// <summary>Who took the great prize out of the player's pool, and the coins in it; 0 when the player has had the share.</summary>
    public long Winner { get; set; }
    public long WinnerCoins { get; set; }
}
