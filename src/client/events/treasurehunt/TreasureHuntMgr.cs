namespace Snoutkin.Client;

public sealed class TreasureHuntMgr : MonoSingleton<TreasureHuntMgr>;
