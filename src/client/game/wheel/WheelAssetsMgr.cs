namespace Snoutkin.Client;

public sealed class WheelAssetsMgr : MonoSingleton<WheelAssetsMgr>;
