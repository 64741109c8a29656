namespace Snoutkin.Client;

/// <summary>Tells the player about a newer version and about maintenance.</summary>
public sealed class GameUpdateMgr : MonoSingleton<GameUpdateMgr>;
