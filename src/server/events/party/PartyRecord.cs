namespace Snoutkin.Server;

public sealed class PartyRecord : RunRecord
{
    /// <summary>Draws since the star was full last, and all of them.</summary>
    public int Luck { get; set; }
    public int Progress { get; set; }

    /// <summary>How often each cell was won: its prizes take turns.</summary>
    public Dictionary<int, int> Hits { get; set; } = [];

    /// <summary>The stages that are paid, by the draws that they need.</summary>
    public HashSet<int> Paid { get; set; } = [];
    public int BoughtPacks { get; set; }

    /// <summary>The day, counted since 1970, of the last present.</summary>
    public long Present { get; set; }

    /// <summary>What is told of the guests, the newest first.</summary>
    public List<PartyWin> Wins { get; set; } = [];
}

/// <summary>Somebody's win, told to all guests.</summary>
public sealed class PartyWin
{
    public string Name { get; set; } = "";
    public int Priority { get; set; }
    public bool IsFinal { get; set; }
    public PropertyType Type { get; set; }
    public long Amount { get; set; }
    public long Kind { get; set; }

    public Reward Reward => new() { PropID = Type, Incr = Amount, ID = Kind };
}
