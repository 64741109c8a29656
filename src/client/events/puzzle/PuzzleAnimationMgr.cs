namespace Snoutkin.Client;

public sealed class PuzzleAnimationMgr : MonoSingleton<PuzzleAnimationMgr>;
