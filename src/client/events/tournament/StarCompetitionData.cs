namespace Snoutkin.Client;

public enum StarCompetitionStatus { None = 0, Championing = 1, FinishReward = 2, Complete = 3 }

/// <summary>The star competition that runs, and the player's place in it.</summary>
public sealed class StarCompetitionData
{
    public StarCompetitionStatus Status { get; set; }
    public int SelfRank { get; set; }
}

/// <summary>Hears when the competition's window closes.</summary>
public sealed record TournamentJumpParam(Action<object?>? Callback);
