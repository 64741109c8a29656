namespace Snoutkin.Client;

public sealed class MagicTreeMgr : MonoSingleton<MagicTreeMgr>;
