namespace Snoutkin.Client;

public sealed class GameFriendMgr : MonoSingleton<GameFriendMgr>;
