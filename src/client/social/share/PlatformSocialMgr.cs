namespace Snoutkin.Client;

public sealed class PlatformSocialMgr : MonoSingleton<PlatformSocialMgr>;
