namespace Snoutkin.Client;

public sealed class ScratchCardMgr : MonoSingleton<ScratchCardMgr>;
