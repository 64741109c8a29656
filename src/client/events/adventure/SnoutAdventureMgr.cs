using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>An island whose art is wanted, and who wants to hear of it.</summary>
public sealed record PreLoadIslandData(int IslandId, Action<Template?>? Callback);

/// <summary>The voyage: a way over the sea with islands to build and boxes to open.</summary>
public sealed class SnoutAdventureMgr : MonoSingleton<SnoutAdventureMgr>
{
    /// <summary>The finished island is looked at before the next one takes its place.</summary>
    private const float NextIslandDelay = 1.5f;

    private readonly Queue<PreLoadIslandData> _preLoadList = new();
    private readonly List<IslandAssetHelper> _loaders = [];
    private bool _isRewardRequest, _isOutdated;

    /// <summary>None until the server has told of it.</summary>
    public SnoutAdventureData? AdventureData { get; private set; }

    /// <summary>Of the island whose load has begun last.</summary>
    public IslandAssetHelper? AssetHelper { get; private set; }

    public IEnumerator RequestSnoutAdventure(Action<bool>? callback) => HTTP.Ask(URLs.SnoutAdventureInfo, null, reply =>
    {
        if (reply != null)
            (AdventureData, _isOutdated) = (new SnoutAdventureData(JsonUtils.GetJson(reply, "data")), false);
        callback?.Invoke(reply != null);
    });

    /// <summary>Builds the next level of a part, or mends it.</summary>
    /// <param name="callback">Hears whether it was done, and whether the island is finished with it.</param>
    public IEnumerator RequestSnoutAdventureBuy(int buildId, Action<bool, bool>? callback)
    {
        JToken? reply = null;
        if (!_isOutdated)
            yield return HTTP.Ask(URLs.SnoutAdventureBuy, new WebForm { { "buildID", buildId } }, (_, answer) => reply = answer);
        if (reply != null)
            TakeBuy(reply, callback);
        else
            yield return LearnWhatWasDone(buildId, callback);
    }

    private void TakeBuy(JToken reply, Action<bool, bool>? callback)
    {
        var (adventure, data) = (AdventureData!, JsonUtils.GetJson(reply, "data"));
        int pos = JsonUtils.GetInt(data, "pos");
        bool isDone = JsonUtils.GetRequestRet(reply) == 0, isAllComplete = isDone && pos != 0 && pos != adventure.CurPos;
        if (isAllComplete)
        {
            adventure.CurPos = pos;
            adventure.UpdateType();
            EventCenter.Invoke(EventNames.SnoutAdventureRefreshMapEvent);
        }
        Utils.DelayCall(() =>
        {
            adventure.ParseBuildPartList(data);
            if (isAllComplete)
                PreLoadIslandPrefab(adventure.GetIslandId(), null);
        }, isAllComplete ? NextIslandDelay : 0);
        callback?.Invoke(isDone, isAllComplete);
        if (isDone && JsonUtils.GetJson(data, "money") != null)
            Global.UserData.Money.Value = JsonUtils.GetLong(data, "money");
    }

    /// <summary>Without an answer the server may have built all the same. Nobody pays for another level before that is known.</summary>
    private IEnumerator LearnWhatWasDone(int buildId, Action<bool, bool>? callback)
    {
        var before = AdventureData!;
        _isOutdated = true;
        yield return RequestSnoutAdventure(null);
        bool isAllComplete = HasMovedFrom(before);
        callback?.Invoke(isAllComplete || StateOf(AdventureData!, buildId) != StateOf(before, buildId), isAllComplete);
    }

    private bool HasMovedFrom(SnoutAdventureData before)
    {
        if (AdventureData!.CurPos == before.CurPos)
            return false;
        EventCenter.Invoke(EventNames.SnoutAdventureRefreshMapEvent);
        return true;
    }

    private static (int, IslandPartSt)? StateOf(SnoutAdventureData adventure, int buildId) =>
        adventure.BuildPartList.ElementAtOrDefault(buildId - 1) is { } part ? (part.Lv, part.St) : null;

    /// <summary>Opens the box at which the player stands. A second wish meanwhile is dropped.</summary>
    public IEnumerator RequestSnoutAdventureReward(Action<bool>? callback)
    {
        if (_isRewardRequest)
            yield break;
        _isRewardRequest = true;
        try
        {
            JToken? reply = null;
            yield return HTTP.Ask(URLs.SnoutAdventureReward, null, (_, answer) => reply = answer);
            if (reply == null)
            {
                var before = AdventureData!;
                yield return RequestSnoutAdventure(null);
                callback?.Invoke(HasMovedFrom(before));
                yield break;
            }
            bool isDone = JsonUtils.GetRequestRet(reply) == 0;
            if (isDone)
                TakeReward(JsonUtils.GetJson(reply, "data"));
            callback?.Invoke(isDone);
        }
        finally
        {
            _isRewardRequest = false;
        }
    }

    private void TakeReward(JToken? data)
    {
        new RewardDisplayInfo(new RewardData(PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(data, "newRewards")))).Display();
        AdventureData!.CurPos = JsonUtils.GetInt(data, "pos");
        AdventureData.UpdateType();
        AdventureData.ParseBuildPartList(data);
        PreLoadIslandPrefab(AdventureData.GetIslandId(), null);
        EventCenter.Invoke(EventNames.SnoutAdventureRefreshMapEvent);
    }

    /// <summary>The callback gets the island's template, or nothing.</summary>
    public void PreLoadIslandPrefab(int islandId, Action<Template?>? callback)
    {
        if (islandId <= 0)
        {
            callback?.Invoke(null);
            return;
        }
        _preLoadList.Enqueue(new PreLoadIslandData(islandId, callback));
        StartRoutine(LoadIslandPrefabQueue());
    }

    public IEnumerator LoadIslandPrefabQueue()
    {
        while (_preLoadList.TryDequeue(out var next))
            yield return LoadIslandPrefab(next.IslandId, next.Callback);
    }

    public IEnumerator LoadIslandPrefab(int islandId, Action<Template?>? callback)
    {
        var loader = AssetHelper = new IslandAssetHelper(islandId);
        _loaders.Add(loader);
        return loader.LoadIslandPrefab(callback);
    }

    /// <summary>The map has closed: nobody shows these islands any more.</summary>
    public void UnloadIslands()
    {
        foreach (var loader in _loaders)
            loader.Unload();
        _loaders.Clear();
        AssetHelper = null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnloadIslands();
    }
}
