namespace Snoutkin.Client;

public sealed class MultiPayMgr : MonoSingleton<MultiPayMgr>;
