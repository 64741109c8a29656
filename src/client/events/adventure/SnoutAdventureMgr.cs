namespace Snoutkin.Client;

public sealed class SnoutAdventureMgr : MonoSingleton<SnoutAdventureMgr>;
