/*
 * Loads assets by path from bundles and keeps released ones for a while. LoadAsset builds a handle
 * from one LoadAssetRequest per path, shared through _loadRequestDict by all who ask for that
 * path, and new requests join a queue. A single LoadInTurn routine works through the queue, gets
 * the bundle from _bundles, then the asset, and after each request calls back the handles that are
 * complete. A second routine evicts at most one released request per second. LoadManifest must
 * have run before SetActiveVariants, and supplies the dependencies of bundles.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// The one entrance to everything that is drawn, heard or read from bundles. Answers at once with a handle and loads in
/// the background, one request after another; what nobody holds any more stays a while for whoever comes back.
/// </summary>
public sealed class GameAssetsManager : Component
{
    private const float _unloadInterval = 1;
    private const int MaxCacheCount = 100;
    private const float MaxCacheTime = 10;
    private const float NextFrames = 0.02f;

    /// <summary>Shared by all managers that a process ever has: a file stays open however often the game starts anew.</summary>
    private static readonly LoadedBundles _bundles = new();

    /// <summary>
    /// The path alone is the key, so the asset type of the first call stands as long as the request
    /// is known.
    /// </summary>
    private readonly Dictionary<string, LoadAssetRequest> _loadRequestDict = [];
    private readonly List<GameAssetRequest> _gameAssetReqeustList = [];
    /// <summary>
    /// The request being loaded stays at the head until it is finished.
    /// </summary>
    private readonly Queue<LoadAssetRequest> _loadReqeustQueue = new();
    /// <summary>
    /// Maps a bundle name without its variant to the full name of the active variant.
    /// </summary>
    private readonly Dictionary<string, string> _variantDict = [];
    private string[] _bundlesWithVariant = [];
    private BundleManifest? _manifest;

    public static GameAssetsManager Instance { get; private set; } = null!;

    protected override void Awake()
    {
        // An earlier manager goes with its node, while the static _bundles keep what it had
        // opened.
        if (Instance.IsAlive())
            Instance.Node.Destroy();
        Instance = this;
    }

    protected override void Start() => StartRoutine(CheckLoadAssetRequests());

    public static string? GetBundleNameByPath(string path) => AssetPathRules.BundleOf(path);
    public static string GetAssetNameByPath(string path) => AssetPathRules.NameOf(path);
    public static string? GetBundleNameByFloderPath(string path) => AssetPathRules.BundleOfFolder(path);

    /// <summary>The callback comes once, later and on the main thread, with one asset for each path and none for what failed.</summary>
    public static GameAssetRequest LoadAsset<T>(string path, Action<List<T?>>? callback = null) where T : Asset => LoadAsset([path], callback);

    /// <summary>
    /// Needs a living Instance. An asset of another type becomes null in its place, so the indices
    /// still match the paths.
    /// </summary>
    public static GameAssetRequest LoadAsset<T>(List<string> paths, Action<List<T?>>? callback = null) where T : Asset =>
        Instance.Load(paths, typeof(T), callback == null ? null : assets => callback([.. assets.Select(static asset => asset as T)]));

    private GameAssetRequest Load(IEnumerable<string> paths, Type assetType, Action<Asset?[]>? callback)
    {
        var handle = new GameAssetRequest(callback);
        foreach (string path in paths)
            handle.Add(Request(path, assetType));
        // With everything already complete, no pass of the queue need follow to notice this
        // handle, so its callback is scheduled separately and still comes after the call returns.
        if (handle.IsLoadComplete())
            Utils.DelayCall(handle.OnLoadComplete, NextFrames);
        else
            _gameAssetReqeustList.Add(handle);
        return handle;
    }

    private LoadAssetRequest Request(string path, Type assetType)
    {
        if (_loadRequestDict.TryGetValue(path, out var known))
        {
            known.Reload();
            return known;
        }
        string? bundle = AssetPathRules.BundleOf(path);
        // The name may be null, for want of a bundle or of an active variant; Load then finishes
        // the request without an asset.
        var request = new LoadAssetRequest(path, bundle == null ? null : RemapVariantName(bundle), assetType);
        _loadRequestDict.Add(path, request);
        _loadReqeustQueue.Enqueue(request);
        // A count of one means that the queue was empty and no routine is at work on it. Otherwise
        // the running one will reach this request.
        if (_loadReqeustQueue.Count == 1)
            StartRoutine(LoadInTurn(request));
        return request;
    }

    private IEnumerator LoadInTurn(LoadAssetRequest request)
    {
        // Nobody gets an answer inside the call that asked.
        yield return null;
        while (true)
        {
            yield return Load(request);
            // The request is still at the head during the callbacks, so whatever they ask for
            // queues up behind it and starts no second routine.
            CheckGameAssetReqeust();
            // ClearLoadRequest may have emptied the queue during the load, and new requests may
            // have started a routine of their own. This one then has to leave the queue alone.
            if (!_loadReqeustQueue.TryPeek(out var head) || head != request)
                yield break;
            _loadReqeustQueue.Dequeue();
            if (!_loadReqeustQueue.TryPeek(out head))
                yield break;
            request = head;
        }
    }

    private IEnumerator Load(LoadAssetRequest request)
    {
        if (request.bundleName is not { } bundle)
        {
            Debug.LogError("Load bundle failed:" + request.path);
            request.Finish(null, null);
            yield break;
        }
        // An open bundle only gains one more reference; Load is for those that are not open yet.
        if (_bundles.GetLoadedAssetBundle(bundle) is { } loaded)
            loaded.referencedCount++;
        else
            yield return _bundles.Load(bundle, LoadTypeOf(request), NeedsOf(bundle));
        // Looked up again, because the lookup is what shows whether loading worked.
        if (_bundles.GetLoadedAssetBundle(bundle) is not { } info)
        {
            Debug.LogError("Load bundle failed:" + bundle);
            request.Finish(null, null);
            yield break;
        }
        // Set before the asset is loaded, so that Evict gives the bundle back even if the asset
        // turns out to be missing.
        request.HoldsBundle = true;
        var work = info.assetBundle.LoadInBackground(request.assetName, request.assetType);
        yield return work.Done;
        if (work.Result == null)
            Debug.LogError($"Load asset failed:{request.path}{(work.Error == null ? "" : ", " + work.Error.Message)}");
        request.Finish(work.Result, info.assetBundle);
    }

    /// <summary>
    /// Without a manifest there are no dependencies. Each name is mapped to its active variant, and
    /// OfType drops those that have none.
    /// </summary>
    private string[] NeedsOf(string bundle) =>
        [.. (_manifest?.GetAllDependencies(bundle) ?? []).Select(RemapVariantName).OfType<string>()];

    private static BundleLoadType LoadTypeOf(LoadAssetRequest request) =>
        request.assetType == typeof(BundleManifest) ? BundleLoadType.Manifest
        : AssetBundleManager.IsRemoteFile(request.bundleName!) ? BundleLoadType.RemoteBundle
        : BundleLoadType.Default;

    private void CheckGameAssetReqeust()
    {
        for (int i = _gameAssetReqeustList.Count - 1; i >= 0; i--)
        {
            // A callback may shorten the list, for example by ClearLoadRequest. If it is emptied
            // at i = 4, the next step finds 3 >= 0 and skips.
            if (i >= _gameAssetReqeustList.Count || !_gameAssetReqeustList[i].IsLoadComplete())
                continue;
            var handle = _gameAssetReqeustList[i];
            // Removed before the callback, so a callback that changes the list cannot meet this
            // handle again.
            _gameAssetReqeustList.RemoveAt(i);
            handle.OnLoadComplete();
        }
    }

    public void SetActiveVariants(IEnumerable<string> variants)
    {
        if (_manifest == null)
        {
            Debug.LogError("Manifest is not loaded.");
            return;
        }
        // Lower case, so the caller's spelling of a variant does not matter.
        var active = variants.Select(static variant => variant.ToLowerIgnoreLocation()).ToHashSet();
        _variantDict.Clear();
        _bundlesWithVariant = _manifest.GetAllAssetBundlesWithVariant();
        foreach (string name in _bundlesWithVariant)
        {
            // With "en" active, "ui_text.en" is stored under "ui_text". If two active variants
            // share a stem, the later one in the manifest wins.
            var parts = name.Split('.');
            if (active.Contains(parts[1]))
                _variantDict[parts[0]] = name;
        }
    }

    /// <summary>A path that names any language loads from the active one.</summary>
    public string? RemapVariantName(string bundle)
    {
        // Names that have nothing to do with variants pass unchanged, as all do before
        // SetActiveVariants. With "en" active, "ui_text.de" becomes "ui_text.en" even if the
        // manifest has no "de".
        if (!_bundlesWithVariant.Contains(bundle) && !(bundle.Contains('.') && _variantDict.ContainsKey(bundle.Split('.')[0])))
            return bundle;
        if (_variantDict.TryGetValue(bundle.Split('.')[0], out string? active))
            return active;
        Debug.LogError("There was no matching active variant: " + bundle);
        return null;
    }

    public IEnumerator LoadManifest()
    {
        // The old manifest bundle is released before the same name is loaded again. Until that is
        // done _manifest is null, so bundles loaded meanwhile get no dependencies.
        _bundles.Release(AssetBundleConst.BundleManifestName, force: true);
        _manifest = null;
        yield return _bundles.Load(AssetBundleConst.BundleManifestName, BundleLoadType.Manifest);
        _manifest = _bundles.GetLoadedAssetBundle(AssetBundleConst.BundleManifestName)?.assetBundle
            .Load<BundleManifest>(AssetBundleConst.BundleManifestAsset);
        if (_manifest == null)
            Debug.LogError("Load bundle failed:" + AssetBundleConst.BundleManifestName);
    }

    /// <summary>Fetches a remote bundle if it is not here yet, and loads it whole.</summary>
    public IEnumerator LoadAssetBundle(string name)
    {
        bool? isThere = null;
        // Only the first answer counts and later ones change nothing; null means that none has
        // come yet.
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(name) { OnComplete = ok => isThere ??= ok });
        yield return Wait.Until(() => isThere != null);
        if (isThere != true || RemapVariantName(name) is not { } bundle)
            yield break;
        // A reference is taken here without any handle, so UnloadBundle is the way to give it
        // back.
        if (_bundles.GetLoadedAssetBundle(bundle) is { } loaded)
            loaded.referencedCount++;
        else
            yield return _bundles.Load(bundle, BundleLoadType.RemoteBundle);
    }

    public AssetBundleInfo? GetLoadedAssetBundle(string bundle) => _bundles.GetLoadedAssetBundle(bundle);
    public void UnloadBundle(string bundle) => _bundles.UnloadBundle(bundle);

    private IEnumerator CheckLoadAssetRequests()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(_unloadInterval);
            EvictOldest();
        }
    }

    private void EvictOldest()
    {
        int released = 0;
        LoadAssetRequest? oldest = null;
        foreach (var request in _loadRequestDict.Values)
        {
            if (!request.IsUnloaded)
                continue;
            // Counts every released request, also those that the next test passes over.
            released++;
            // A request still in the queue is left alone, since the loading routine has yet to
            // finish with it.
            if (request.unloadTime < GameTime.Now && (oldest == null || request.unloadTime < oldest.unloadTime) && !_loadReqeustQueue.Contains(request))
                oldest = request;
        }
        // If the oldest was released 4 seconds ago, it stays while 100 or fewer are released and
        // goes at 101. After more than 10 seconds it goes whatever the number.
        if (oldest != null && (released > MaxCacheCount || GameTime.Now - oldest.unloadTime > MaxCacheTime))
            Evict(oldest);
    }

    private void Evict(LoadAssetRequest request)
    {
        // A request that never got its bundle has no reference to give back.
        if (request is { HoldsBundle: true, bundleName: { } bundle })
            _bundles.UnloadBundle(bundle);
        request.Destroy();
        _loadRequestDict.Remove(request.path);
    }

    public void UnloadUnusedAssets()
    {
        // Copied into an array first, because Evict removes entries from the dictionary.
        foreach (var request in _loadRequestDict.Values.Where(r => r.IsUnloaded && !_loadReqeustQueue.Contains(r)).ToArray())
            Evict(request);
    }

    /// <summary>At a logout: drops what is pending and forgets every request. Loaded bundles stay for the next session.</summary>
    public void ClearLoadRequest()
    {
        // Unloading the pending handles clears their callbacks, so none of them is called after
        // this.
        foreach (var handle in _gameAssetReqeustList)
            handle.Unload();
        _gameAssetReqeustList.Clear();
        // A routine that is in the middle of a load notices the changed head afterwards and ends.
        _loadReqeustQueue.Clear();
        foreach (var request in _loadRequestDict.Values)
            request.Destroy();
        _loadRequestDict.Clear();
    }
}
