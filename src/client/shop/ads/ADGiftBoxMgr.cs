namespace Snoutkin.Client;

public sealed class ADGiftBoxMgr : MonoSingleton<ADGiftBoxMgr>;
