namespace Snoutkin.Client;

public sealed class HolidayPackageMgr : MonoSingleton<HolidayPackageMgr>;
