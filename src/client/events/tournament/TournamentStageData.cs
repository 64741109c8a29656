namespace Snoutkin.Client;

/// <summary>A chest of the star competition.</summary>
public sealed class TournamentStageRewardItemData
{
    public int Idx { get; set; }
    public bool IsGetReward { get; set; }
    public List<RewardItemData> Rewards { get; } = [];
}

/// <summary>The chests on the player's way through the star competition.</summary>
public sealed class TournamentStageData
{
    public List<TournamentStageRewardItemData> StageRewardItems { get; } = [];

    public int GetRewardCount() => StageRewardItems.Count(static stage => stage.IsGetReward);
}
