namespace Snoutkin.Client;

public sealed class TreasureDrawMgr : MonoSingleton<TreasureDrawMgr>;
