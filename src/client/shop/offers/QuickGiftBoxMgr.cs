namespace Snoutkin.Client;

public sealed class QuickGiftBoxMgr : MonoSingleton<QuickGiftBoxMgr>;
