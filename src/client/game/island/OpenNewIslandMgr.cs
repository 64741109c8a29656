namespace Snoutkin.Client;

public sealed class OpenNewIslandMgr : MonoSingleton<OpenNewIslandMgr>;
