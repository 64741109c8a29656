namespace Snoutkin.Client;

public sealed class GuardCardMgr : MonoSingleton<GuardCardMgr>;
