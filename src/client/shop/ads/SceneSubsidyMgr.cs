namespace Snoutkin.Client;

public sealed class SceneSubsidyMgr : MonoSingleton<SceneSubsidyMgr>
{
    public bool IsTriggerEnable(string sceneName) => false;
}
