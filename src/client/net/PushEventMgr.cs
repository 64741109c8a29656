namespace Snoutkin.Client;

public sealed class PushEventMgr : MonoSingleton<PushEventMgr>;
