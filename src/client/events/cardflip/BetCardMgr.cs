namespace Snoutkin.Client;

public sealed class BetCardMgr : MonoSingleton<BetCardMgr>;
