using System.Collections;

namespace Snoutkin.Client;

/// <summary>Offers energy and other things for watching a video, at many places and a few times a day.</summary>
public sealed class SceneSubsidyMgr : MonoSingleton<SceneSubsidyMgr>
{
    private readonly Dictionary<string, SceneSubsidyData> _sceneSubsidyDict = [];
    private readonly Dictionary<string, List<SceneSubsidyWatcher>> _sceneSubsidyWatcherDict = [];

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.OnSceneSubsidyChanged, OnChanged),
    ];

    private void OnEnterMainScene(object? _) => StartRoutine(LoadSceneList());

    private IEnumerator LoadSceneList() => GameSocket.Ask<AdvertisingListRsp>(CMD.GameAdListReq, new AdvertisingListReq(), rsp =>
    {
        if (rsp == null)
            return;
        _sceneSubsidyDict.Clear();
        foreach (var info in rsp.List)
        {
            var data = new SceneSubsidyData(info);
            _sceneSubsidyDict[data.Name] = data;
            data.OnInitData();
        }
        AdvertisingMgr.Instance.InitSdk();
    });

    public SceneSubsidyData? GetSceneSubsidyData(string sceneName) => _sceneSubsidyDict.GetValueOrDefault(sceneName);

    public bool IsTriggerEnable(string sceneName) => GetSceneSubsidyData(sceneName)?.IsCanPopup() == true;

    /// <param name="sceneName">The place.</param>
    /// <param name="callback">Gets whether the player declined, whether there was a reward, and the server's answer.</param>
    public void Trigger(string sceneName, Action<bool, bool, object?>? callback = null)
    {
        if (GetSceneSubsidyData(sceneName) is not { } data || !data.IsCanPopup())
        {
            Debug.LogWarning("sceneName : " + sceneName + " IsCanPopup false!!!");
            callback?.Invoke(false, false, null);
            return;
        }
        CoroutineProxy.Start(ReportPop(data.SceneID));
        data.PopCount++;
        AdvertisingMgr.Instance.Show(data, callback, data.AdLevel > 0);
    }

    private static IEnumerator ReportPop(int sceneId) =>
        GameSocket.Ask<AdvertisingPopRsp>(CMD.GameAdPopReq, new AdvertisingPopReq { SceneID = sceneId }, static _ => { });

    /// <param name="data">The place whose video was watched.</param>
    /// <param name="noRewardAnimat">The caller shows the reward in its own way.</param>
    /// <param name="callback">Gets whether there is one, and the answer.</param>
    public IEnumerator RequestReward(SceneSubsidyData data, bool noRewardAnimat, Action<bool, AdvertisingRewardRsp?>? callback)
    {
        var request = new AdvertisingRewardReq { SceneID = data.SceneID, Param = data.rewardExtraParam };
        return GameSocket.Ask<AdvertisingRewardRsp>(CMD.GameAdRewardReq, request, (code, rsp) =>
        {
            // The counts are right even when the reward is refused.
            if (rsp?.Info != null)
                data.Parse(rsp.Info);
            if (code != 0)
                NetworkUtils.ResultErrHandle(code);
            if (code != 0 || rsp == null)
            {
                callback?.Invoke(false, null);
                return;
            }
            var display = new RewardDisplayInfo(rsp.Rewards);
            if (noRewardAnimat)
                display.Finish();
            else
                display.Display();
            callback?.Invoke(true, rsp);
        });
    }

    public void AddSceneSubsidyWatcher(string sceneName, Action<SceneSubsidyData?>? callback, Node watcherGo)
    {
        if (!_sceneSubsidyWatcherDict.TryGetValue(sceneName, out var watchers))
            _sceneSubsidyWatcherDict[sceneName] = watchers = [];
        watchers.Add(new SceneSubsidyWatcher(sceneName, callback, watcherGo));
        callback?.Invoke(GetSceneSubsidyData(sceneName));
    }

    private void OnChanged(object? name)
    {
        if (!_sceneSubsidyWatcherDict.TryGetValue(name as string ?? "", out var watchers))
            return;
        watchers.RemoveAll(static watcher => !watcher.WatcherGo.IsAlive());
        foreach (var watcher in watchers.ToArray())
            watcher.Callback?.Invoke(GetSceneSubsidyData(watcher.SceneName));
    }
}
