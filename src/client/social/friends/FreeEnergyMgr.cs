namespace Snoutkin.Client;

public sealed class FreeEnergyMgr : MonoSingleton<FreeEnergyMgr>;
