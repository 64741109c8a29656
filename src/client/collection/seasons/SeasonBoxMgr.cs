namespace Snoutkin.Client;

public sealed class SeasonBoxMgr : MonoSingleton<SeasonBoxMgr>;
