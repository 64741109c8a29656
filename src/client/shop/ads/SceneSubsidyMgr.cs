namespace Snoutkin.Client;

public sealed class SceneSubsidyMgr : MonoSingleton<SceneSubsidyMgr>
{
    public bool IsTriggerEnable(string sceneName) => false;
    public void Trigger(string sceneName) { }
    public void AddSceneSubsidyWatcher(string sceneName, Action<SceneSubsidyData?> callback, Node watcher) => callback(null);
}
