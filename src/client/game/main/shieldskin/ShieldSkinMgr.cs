namespace Snoutkin.Client;

public sealed class ShieldSkinMgr : MonoSingleton<ShieldSkinMgr>;
