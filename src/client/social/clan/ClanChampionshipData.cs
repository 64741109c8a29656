namespace Snoutkin.Client;

public enum ClanChampionshipStatus { None = 0, NotOpen = 1, Open = 2, Join = 3, NotJoin = 4, Close = 5 }

/// <summary>The championship as this player's clan sees it.</summary>
public sealed class ClanChampionshipData
{
    public long FamilyScoreRank { get; set; }
}
