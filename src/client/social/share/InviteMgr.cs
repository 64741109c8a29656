namespace Snoutkin.Client;

public sealed class InviteMgr : MonoSingleton<InviteMgr>;
