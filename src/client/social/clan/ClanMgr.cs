namespace Snoutkin.Client;

public sealed class ClanMgr : MonoSingleton<ClanMgr>;
