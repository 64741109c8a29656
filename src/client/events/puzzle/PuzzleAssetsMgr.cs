namespace Snoutkin.Client;

public sealed class PuzzleAssetsMgr : MonoSingleton<PuzzleAssetsMgr>;
