namespace Snoutkin.Client;

public sealed class ThemePackMgr : MonoSingleton<ThemePackMgr>;
