namespace Snoutkin.Server;

public sealed class TreasureDrawRecord : RunRecord
{
    /// <summary>The cells of the running board that are open.</summary>
    public HashSet<int> Explored { get; set; } = [];

    /// <summary>The inner rings that an entry has opened.</summary>
    public Dictionary<int, OpenRing> Rings { get; set; } = [];

    /// <summary>Collections that were complete, and those of them that already were when the board was dealt.</summary>
    public HashSet<int> Exchanged { get; set; } = [];
    public HashSet<int> NotSought { get; set; } = [];

    /// <summary>The day, counted since 1970, of the last present.</summary>
    public long Present { get; set; }

    /// <summary>How often each pack was bought.</summary>
    public Dictionary<string, int> Bought { get; set; } = [];
}

public sealed class OpenRing
{
    public int Left { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Until { get; set; }
}
