namespace Snoutkin.Client;

/// <summary>A player's row in the competition.</summary>
public sealed class TournamentRankItem : EventRankRow;
