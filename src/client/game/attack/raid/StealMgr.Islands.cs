/*
 * Loads the assets of the raid's islands side by side. PreloadIslandAsset drops the old helpers
 * and starts the loading; each LoadIsland then checks itself off in CallLater, and the last one
 * clears _isLoading, which frees whoever waits in LoadIslandsAsset.
 */
using System.Collections;

namespace Snoutkin.Client;

// The islands are fetched while the thief runs through.
public sealed partial class StealMgr
{
    private const int LoadPriority = 11, Retries = 3;

    private readonly Dictionary<int, IslandAssetHelper> _needDownloadDict = [];
    private Routine? _islandLoadCor;
    private int _completeCount;
    private bool _isLoading;

    private void PreloadIslandAsset()
    {
        (_islandLoadCor, _completeCount, _isLoading) = (null, 0, false);
        foreach (var old in _needDownloadDict.Values)
            old.Unload();
        _needDownloadDict.Clear();
        // Targets with the same island share a helper: ids 4, 7, 4 give two, and the count in
        // CallLater runs to two, not three.
        foreach (var island in _stealData!.TargetIslands)
            _needDownloadDict.TryAdd(island.IslandId, new IslandAssetHelper(island.IslandId));
        _islandLoadCor = StartRoutine(LoadIslandsAsset(null));
    }

    public IEnumerator LoadIslandsAsset(Action? callback)
    {
        // A second caller joins the running load instead of starting another.
        if (_isLoading)
        {
            yield return Wait.While(() => _isLoading);
            callback?.Invoke();
            yield break;
        }
        _isLoading = true;
        foreach (var helper in _needDownloadDict.Values.ToList())
            StartRoutine(LoadIsland(helper, callback));
        yield return Wait.While(() => _isLoading);
    }

    private IEnumerator LoadIsland(IslandAssetHelper helper, Action? callback)
    {
        yield return helper.LoadIslandPrefab(null, LoadPriority, Retries);
        if (helper.IslandPrefab != null)
            foreach (var island in _stealData!.TargetIslands.Where(island => island.IslandId == helper.IslandId))
                yield return helper.LoadPartsOf(island);
        // Reached without a prefab as well; a failed island that was not counted would keep the
        // waiters forever.
        CallLater(callback);
    }

    private void CallLater(Action? callback)
    {
        if (++_completeCount < _needDownloadDict.Count)
            return;
        _isLoading = false;
        callback?.Invoke();
    }
}
