namespace Snoutkin.Client;

public sealed class DailyPackageMgr : MonoSingleton<DailyPackageMgr>;
