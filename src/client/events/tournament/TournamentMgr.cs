namespace Snoutkin.Client;

public sealed class TournamentMgr : MonoSingleton<TournamentMgr>;
