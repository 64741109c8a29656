namespace Snoutkin.Client;

public sealed class QuickStoreMgr : MonoSingleton<QuickStoreMgr>;
