using System.Collections;

namespace Snoutkin.Client;

public enum BundleLoadType { Default = 0, Dependency = 1, Manifest = 2, RemoteBundle = 3 }

/// <summary>One loaded bundle and how many hold it.</summary>
public sealed class AssetBundleInfo(AssetBundle assetBundle)
{
    public AssetBundle assetBundle { get; } = assetBundle;
    public int referencedCount { get; set; } = 1;
}

/// <summary>The bundles in memory, with what each was loaded for.</summary>
internal sealed class LoadedBundles
{
    private readonly Dictionary<string, AssetBundleInfo> _loadedAssetBundleDict = [];
    private readonly Dictionary<string, string[]> _dependencyDict = [];

    /// <summary>Unloading a bundle also ends every asset taken from it.</summary>
    public bool UnloadAllLoadedObjects { get; set; } = true;

    /// <summary>The bundle if it and everything that it needs are there.</summary>
    public AssetBundleInfo? GetLoadedAssetBundle(string bundle) =>
        _loadedAssetBundleDict.TryGetValue(bundle, out var info)
        && _dependencyDict.GetValueOrDefault(bundle, []).All(_loadedAssetBundleDict.ContainsKey)
            ? info
            : null;

    /// <param name="needs">The bundles that it builds on; they are loaded first.</param>
    public IEnumerator Load(string bundle, BundleLoadType loadType, params string[] needs)
    {
        Debug.Log($"LoadBundleInCoroutine bundleName:{bundle},loadType:{loadType}");
        if (loadType == BundleLoadType.Default)
            yield return LoadDependencies(bundle, needs);
        string location = AssetBundleManager.Instance.GetFileLocalURL(bundle);
        var work = AssetBundle.OpenInBackground(bundle, location);
        yield return work.Done;
        if (work.Result == null)
        {
            Debug.LogError($"Load AssetBundle failed. BundleName: {bundle} Error: {work.Error?.Message} URL: {location}");
            yield break;
        }
        if (_loadedAssetBundleDict.TryGetValue(bundle, out var twin))
        {
            // Two roads led to the same bundle at once: the first copy stays, because assets already come from it.
            Debug.LogError($"[{bundle}] is already loaded.");
            work.Result.Unload();
            twin.referencedCount++;
            yield break;
        }
        _loadedAssetBundleDict[bundle] = new AssetBundleInfo(work.Result);
    }

    private IEnumerator LoadDependencies(string bundle, string[] needs)
    {
        _dependencyDict[bundle] = needs;
        // All at once: one after the other would cost a frame for each.
        var loads = new List<Routine>();
        foreach (string need in needs)
        {
            if (_loadedAssetBundleDict.TryGetValue(need, out var info))
                info.referencedCount++;
            else
                loads.Add(AssetBundleManager.Instance.StartRoutine(Load(need, BundleLoadType.Dependency)));
        }
        foreach (var load in loads)
            yield return load;
    }

    public void UnloadBundle(string bundle)
    {
        Debug.Log($"{nameof(GameAssetsManager)} Dispose   UnloadBundle  bundleName = {bundle} ");
        if (!Release(bundle, force: false) || !_dependencyDict.Remove(bundle, out var needs))
            return;
        foreach (string need in needs)
            Release(need, force: false);
    }

    public bool Release(string bundle, bool force)
    {
        if (!_loadedAssetBundleDict.TryGetValue(bundle, out var info))
            return false;
        if (!force && --info.referencedCount > 0)
            return false;
        Debug.Log("Do unload bundle : " + bundle);
        info.assetBundle.Unload(UnloadAllLoadedObjects);
        return _loadedAssetBundleDict.Remove(bundle);
    }

    public void Clear()
    {
        foreach (string bundle in _loadedAssetBundleDict.Keys.ToArray())
            Release(bundle, force: true);
        _dependencyDict.Clear();
    }
}
