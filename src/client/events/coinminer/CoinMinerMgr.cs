namespace Snoutkin.Client;

public sealed class CoinMinerMgr : MonoSingleton<CoinMinerMgr>;
