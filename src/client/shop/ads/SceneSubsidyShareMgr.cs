namespace Snoutkin.Client;

public sealed class SceneSubsidyShareMgr : MonoSingleton<SceneSubsidyShareMgr>;
