namespace Snoutkin.Client;

public sealed class TradeSystemMgr : MonoSingleton<TradeSystemMgr>;
