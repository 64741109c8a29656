namespace Snoutkin.Client;

public sealed class FriendsNoticeMgr : MonoSingleton<FriendsNoticeMgr>;
