namespace Snoutkin.Client;

public sealed class MagicTreeAssetsMgr : MonoSingleton<MagicTreeAssetsMgr>;
