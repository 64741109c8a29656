namespace Snoutkin.Client;

public enum GuideID
{
    None = 0,
    Pet = 1,
    Dungeon = 2,
    Bet = 3,
    Miner = 4,
    Novice = 5,
    FucUnlock = 6,
    Clan = 7,
    Spin = 8,
    DugeonNewer = 9,
    TreasureHunt = 10,
    CoinMiner = 11,
    Puzzle = 12,
    ScratchCard = 13,
    MAX = 14,
}

/// <summary>A forced guide covers the screen and leads tap by tap; an optional one gives a hint and gives way.</summary>
public enum GuidePropertyType { None = 0, Force = 1, Optional = 2 }
