namespace Snoutkin.Client;

public sealed class SnoutkinBankMgr : MonoSingleton<SnoutkinBankMgr>;
