namespace Snoutkin.Client;

public sealed class AutoDropRewardMgr : MonoSingleton<AutoDropRewardMgr>;
