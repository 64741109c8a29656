namespace Snoutkin.Client;

public sealed class PackageBonusMgr : MonoSingleton<PackageBonusMgr>;
