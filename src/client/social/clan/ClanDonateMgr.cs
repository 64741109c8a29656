namespace Snoutkin.Client;

public sealed class ClanDonateMgr : MonoSingleton<ClanDonateMgr>;
