namespace Snoutkin.Client;

public sealed class SixStagePackMgr : MonoSingleton<SixStagePackMgr>;
