namespace Snoutkin.Client;

public sealed class SceneSubsidyMgr : MonoSingleton<SceneSubsidyMgr>
{
    public bool IsTriggerEnable(string sceneName) => false;
    public void AddSceneSubsidyWatcher(string sceneName, Action<SceneSubsidyData?> callback, Node watcher) => callback(null);
}
