namespace Snoutkin.Client;

public sealed class PuzzleMgr : MonoSingleton<PuzzleMgr>;
