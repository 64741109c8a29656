namespace Snoutkin.Client;

public sealed class ClanChampionshipMgr : MonoSingleton<ClanChampionshipMgr>;
