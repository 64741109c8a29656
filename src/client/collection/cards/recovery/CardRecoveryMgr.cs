namespace Snoutkin.Client;

public sealed class CardRecoveryMgr : MonoSingleton<CardRecoveryMgr>;
