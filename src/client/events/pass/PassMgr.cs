namespace Snoutkin.Client;

public sealed class PassMgr : MonoSingleton<PassMgr>;
