namespace Snoutkin.Client;

public sealed class PurchaseMgr : MonoSingleton<PurchaseMgr>;
