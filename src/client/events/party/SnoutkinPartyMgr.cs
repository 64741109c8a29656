namespace Snoutkin.Client;

public sealed class SnoutkinPartyMgr : MonoSingleton<SnoutkinPartyMgr>;
