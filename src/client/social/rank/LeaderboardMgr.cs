namespace Snoutkin.Client;

public sealed class LeaderboardMgr : MonoSingleton<LeaderboardMgr>;
