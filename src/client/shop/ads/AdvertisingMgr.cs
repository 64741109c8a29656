namespace Snoutkin.Client;

public sealed class AdvertisingMgr : MonoSingleton<AdvertisingMgr>;
