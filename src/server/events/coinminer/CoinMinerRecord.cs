namespace Snoutkin.Server;

/// <summary>A player's mine during one run of the event.</summary>
public sealed class CoinMinerRecord : RunRecord
{
    public int Round { get; set; }
    public int[] Cells { get; set; } = [];

    /// <summary>The box was hit from a corner, where nothing hollow leads.</summary>
    public bool IsBoxHit { get; set; }

    /// <summary>When the present round begins, in Unix seconds.</summary>
    public long Opens { get; set; }

    /// <summary>What the last box held, for a client that has not heard it.</summary>
    public Dictionary<PropertyType, long> LastBox { get; set; } = [];

    /// <summary>Rows of finished rounds, and the deepest one in this round.</summary>
    public int RowsBefore { get; set; }
    public int Deepest { get; set; }
    public int Depth => RowsBefore + Deepest;
    public int Trades { get; set; }

    /// <summary>Swaps gained by watching films.</summary>
    public int MoreTrades { get; set; }
}

/// <summary>What a player knows and owns of mining, through all runs.</summary>
public sealed class MiningToolsRecord
{
    public bool HasGift { get; set; }
    public bool HasDug { get; set; }

    /// <summary>When the last shovel of the day's supply came.</summary>
    public long Supplied { get; set; }
}
