namespace Snoutkin.Client;

public sealed class IndentMissionMgr : MonoSingleton<IndentMissionMgr>;
