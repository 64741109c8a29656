namespace Snoutkin.Client;

public sealed class DungeonMgr : MonoSingleton<DungeonMgr>;
