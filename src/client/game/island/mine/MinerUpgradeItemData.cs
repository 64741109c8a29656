namespace Snoutkin.Client;

/// <summary>One level of an island's miners, as it can be bought.</summary>
/// <param name="ProduceNum">Coins a day that the island gives from this level on.</param>
public sealed record MinerUpgradeItemData(int IslandId, int Level, long ProduceNum, long Price);
