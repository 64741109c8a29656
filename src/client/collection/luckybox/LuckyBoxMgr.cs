namespace Snoutkin.Client;

public sealed class LuckyBoxMgr : MonoSingleton<LuckyBoxMgr>;
