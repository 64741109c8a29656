namespace Snoutkin.Client;

public sealed class BuildMadnessMgr : MonoSingleton<BuildMadnessMgr>;
