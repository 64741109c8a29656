namespace Snoutkin.Client;

public sealed class WishTreeMgr : MonoSingleton<WishTreeMgr>;
