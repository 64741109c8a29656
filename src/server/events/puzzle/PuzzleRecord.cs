namespace Snoutkin.Server;

public sealed class PuzzleTaskState
{
    public long Id { get; set; }
    public bool IsDaily { get; set; }
    public long Done { get; set; }
    public bool IsPaid { get; set; }
}

/// <summary>A player's puzzle. How many of each piece there are stands in the purse.</summary>
public sealed class PuzzleRecord : RunRecord
{
    /// <summary>1 to 3, 0 as long as no picture is chosen.</summary>
    public long Difficulty { get; set; }
    public HashSet<int> Placed { get; set; } = [];

    /// <summary>Pieces that were magic ones.</summary>
    public HashSet<int> ByMagic { get; set; } = [];
    public bool IsWhole { get; set; }
    public long Finished { get; set; }

    /// <summary>Pictures that may be finished beyond the limit, for films.</summary>
    public long MoreFinishes { get; set; }
    public List<PuzzleTaskState> Tasks { get; set; } = [];

    /// <summary>The day, counted since 1970, of the daily tasks.</summary>
    public long Day { get; set; }
}

public sealed class PuzzleGuideRecord
{
    /// <summary>Has chosen a picture before, in whatever run.</summary>
    public bool KnowsHow { get; set; }
}
