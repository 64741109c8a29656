namespace Snoutkin.Client;

public sealed class BetMgr : MonoSingleton<BetMgr>;
