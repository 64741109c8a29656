namespace Snoutkin.Client;

/// <summary>One row of a ranking.</summary>
public class LeaderboardRankData
{
    public PlayerBaseData BaseData { get; set; } = new();
    public int prosperity { get; set; }
}
