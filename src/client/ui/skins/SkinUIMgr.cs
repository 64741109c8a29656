namespace Snoutkin.Client;

public sealed class SkinUIMgr : MonoSingleton<SkinUIMgr>;
