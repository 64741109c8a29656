namespace Snoutkin.Client;

public sealed class MinerMgr : MonoSingleton<MinerMgr>;
