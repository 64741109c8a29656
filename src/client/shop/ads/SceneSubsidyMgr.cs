namespace Snoutkin.Client;

public sealed class SceneSubsidyMgr : MonoSingleton<SceneSubsidyMgr>;
