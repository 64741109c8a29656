namespace Snoutkin.Client;

public sealed class SeasonCardMgr : MonoSingleton<SeasonCardMgr>;
