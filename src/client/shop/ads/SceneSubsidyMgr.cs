using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Offers energy and other things for watching a video, at many places and a few times a day.</summary>
public sealed class SceneSubsidyMgr : MonoSingleton<SceneSubsidyMgr>
{
    private readonly Dictionary<string, SceneSubsidyData> _sceneSubsidyDict = [];
    private readonly Dictionary<string, List<SceneSubsidyWatcher>> _sceneSubsidyWatcherDict = [];

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.NewDays, OnEnterMainScene),
        (EventNames.AnswerLost, OnEnterMainScene),
        (EventNames.OnSceneSubsidyChanged, OnChanged),
    ];

    private void OnEnterMainScene(object? _) => StartRoutine(LoadSceneList());

    private IEnumerator LoadSceneList() => GameSocket.Take<AdvertisingListRsp>(CMD.GameAdListReq, new AdvertisingListReq(), rsp =>
    {
        // A place keeps its record: a film may be running for it.
        var known = _sceneSubsidyDict.ToDictionary();
        _sceneSubsidyDict.Clear();
        foreach (var info in rsp.List)
        {
            var data = _sceneSubsidyDict[info.Name] = known.GetValueOrDefault(info.Name) ?? new SceneSubsidyData(info);
            data.Parse(info);
        }
        // The door may have been looked at, and taken away, before.
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.TiliBottle)?.SetDoneStatus(!IsTriggerEnable(ActivityName.TiliBottle));
        AdvertisingMgr.Instance.InitSdk();
        StartRoutine(LoadShareSettings());
    });

    private IEnumerator LoadShareSettings()
    {
        yield return SceneSubsidyShareMgr.Instance.RequestShareViewConfig();
        foreach (var (scene, setting) in SceneSubsidyShareMgr.Instance.GetShareViewConfigDataDict())
            if (GetSceneSubsidyData(scene) is { } data)
                data.ShareViewConfigData = setting;
    }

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
        CoroutineProxy.Start(IsGiftBox(data) ? ReportBoxPop(data) : ReportPop(data));
        data.PopCount++;
        if (data.GetSceneSubsidyWay() == SceneSubsidyWay.Share)
            SceneSubsidyShareMgr.Instance.Show(data, callback);
        else
            AdvertisingMgr.Instance.Show(data, callback, data.AdLevel > 0);
    }

    /// <summary>The server pays only for offers that it has heard of.</summary>
    private static IEnumerator ReportPop(SceneSubsidyData data)
    {
        data.IsOfferKnown = false;
        return GameSocket.Ask<AdvertisingPopRsp>(CMD.GameAdPopReq, new AdvertisingPopReq { SceneID = data.SceneID }, rsp => data.IsOfferKnown = rsp != null);
    }

    /// <summary>The boxes speak with the web, all other places with the game socket.</summary>
    private static bool IsGiftBox(SceneSubsidyData data) => data.Name.Contains("adGiftBox");

    private static IEnumerator ReportBoxPop(SceneSubsidyData data) => HTTP.Ask("videoAD/pop", new WebForm { { "name", data.Name } }, static (JToken? _) => { }, isTold: false);

    internal IEnumerator RequestAnyReward(SceneSubsidyData data, bool noRewardAnimat, Action<bool, object?>? callback) =>
        IsGiftBox(data) ? RequestAdGiftBoxReward(data, noRewardAnimat, callback) : RequestReward(data, noRewardAnimat, callback);

    /// <param name="data">The box whose video was watched.</param>
    /// <param name="noRewardAnimat">The caller shows the reward in its own way.</param>
    /// <param name="callback">Gets whether there is one, and the answer.</param>
    public IEnumerator RequestAdGiftBoxReward(SceneSubsidyData data, bool noRewardAnimat, Action<bool, JToken?>? callback) =>
        HTTP.Ask("videoAD/reward", new WebForm { { "name", data.Name }, { "param", data.rewardExtraParam } }, (ret, reply) =>
        {
            if (ret == 0)
            {
                data.RewardCount++;
                var display = Read(JsonUtils.GetJson(reply, "data"));
                if (noRewardAnimat)
                    display.Finish();
                else
                    display.Display();
            }
            callback?.Invoke(ret == 0, reply);
        });

    /// <summary>Boxes of cards are shown alone: what they hold comes with them.</summary>
    private static RewardDisplayInfo Read(JToken? data)
    {
        var boxes = JsonUtils.GetArray(data, "reward").Where(static reward => JsonUtils.GetString(reward, "type") == PropertyNames.GuardCardBox).ToList();
        return boxes.Count == 0 ? new RewardDisplayInfo(data) : new RewardDisplayInfo(new RewardData([.. boxes.Select(RewardItemData.CreateByOldJson)]));
    }

    /// <param name="data">The place whose video was watched.</param>
    /// <param name="noRewardAnimat">The caller shows the reward in its own way.</param>
    /// <param name="callback">Gets whether there is one, and the answer.</param>
    /// <param name="isSecond">A film is paid once: after a lost answer a second question cannot do harm.</param>
    public IEnumerator RequestReward(SceneSubsidyData data, bool noRewardAnimat, Action<bool, AdvertisingRewardRsp?>? callback, bool isSecond = false)
    {
        // The offer may have been lost on its way: nobody watches a film for nothing.
        if (!data.IsOfferKnown)
            CoroutineProxy.Start(ReportPop(data));
        var request = new AdvertisingRewardReq { SceneID = data.SceneID, Param = data.rewardExtraParam };
        return GameSocket.Ask<AdvertisingRewardRsp>(CMD.GameAdRewardReq, request, (code, rsp) =>
        {
            // The counts are right even when the reward is refused.
            if (rsp.Info != null)
                data.Parse(rsp.Info);
            if (code != 0)
            {
                NetworkUtils.ResultErrHandle(code);
                callback?.Invoke(false, null);
                return;
            }
            var display = new RewardDisplayInfo(rsp.Rewards);
            if (noRewardAnimat)
                display.Finish();
            else
                display.Display();
            callback?.Invoke(true, rsp);
        }, lost: () =>
        {
            if (isSecond)
                callback?.Invoke(false, null);
            else
                CoroutineProxy.Start(RequestReward(data, noRewardAnimat, callback, isSecond: true));
        });
    }

    public void AddSceneSubsidyWatcher(string sceneName, Action<SceneSubsidyData?>? callback, Node watcherGo)
    {
        if (!_sceneSubsidyWatcherDict.TryGetValue(sceneName, out var watchers))
            _sceneSubsidyWatcherDict[sceneName] = watchers = [];
        ForgetClosed(watchers);
        watchers.Add(new SceneSubsidyWatcher(sceneName, callback, watcherGo));
        callback?.Invoke(GetSceneSubsidyData(sceneName));
    }

    private static void ForgetClosed(List<SceneSubsidyWatcher> watchers) => watchers.RemoveAll(static watcher => !watcher.WatcherGo.IsAlive());

    private void OnChanged(object? name)
    {
        if (!_sceneSubsidyWatcherDict.TryGetValue(name as string ?? "", out var watchers))
            return;
        ForgetClosed(watchers);
        foreach (var watcher in watchers.ToArray())
            watcher.Callback?.Invoke(GetSceneSubsidyData(watcher.SceneName));
    }
}
