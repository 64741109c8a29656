namespace Snoutkin.Server;

public sealed class TreasureHuntRecord : RunRecord
{
    public long Score { get; set; }

    /// <summary>How many stages have been paid.</summary>
    public int Stages { get; set; }
    public int Cell { get; set; }

    /// <summary>The grand prize of this run.</summary>
    public long Card { get; set; }

    /// <summary>How often each offer of coins was taken.</summary>
    public Dictionary<long, long> Bought { get; set; } = [];
}

public sealed class TreasureHuntGuideRecord
{
    /// <summary>The guided first spin is over, for good.</summary>
    public bool IsGuided { get; set; }
}
