using System.Collections;

namespace Snoutkin.Client;

/// <summary>Loads the art of one island, which comes from the content server the first time.</summary>
public sealed class IslandAssetHelper(int islandId)
{
    private const string TextureFolder = "Texture/";
    private const int PartPictures = IslandData.PartCount * IslandPartData.MaxLevel;

    private readonly int _islandId = islandId;
    private GameAssetRequest? _islandPrefabRequest;
    private bool _isInLoading;
    private Dictionary<string, GameAssetRequest>? _partRequestDict = [];

    public int IslandId => _islandId;

    public Template? IslandPrefab => _islandPrefabRequest?.GetAsset(0) as Template;

    private string BundleName => "remote_island_" + _islandId;

    public bool IsNeedDownload() => !AssetBundleManager.Instance.IsFileExist(BundleName);

    public string GetIslandAssetName(string assetName) => $"Remote/Island/{_islandId}/{assetName}";

    public DownLoadFileInfo DownloadIsland(Action<bool>? callback, int priority, int retryTimes)
    {
        var wish = new DownLoadFileInfo(BundleName, callback, null, priority, retryTimes);
        AssetBundleManager.Instance.DownloadRemoteFile(wish);
        return wish;
    }

    /// <summary>The callback gets the island's template, or nothing. Several callers share one load.</summary>
    public IEnumerator LoadIslandPrefab(Action<Template?>? callback, int priority = DownloadPriority.Default, int retryTimes = 3)
    {
        if (_islandPrefabRequest == null && _isInLoading)
            yield return Wait.While(() => _isInLoading);
        else if (_islandPrefabRequest == null)
            yield return LoadPrefab(priority, retryTimes);
        callback?.Invoke(IslandPrefab);
    }

    private IEnumerator LoadPrefab(int priority, int retryTimes)
    {
        _isInLoading = true;
        try
        {
            int attempts = 0;
            bool isHere = false;
            // Every failed attempt is reported, and the last one twice.
            var wish = DownloadIsland(success => (isHere, attempts) = (success, attempts + 1), priority, retryTimes);
            yield return Wait.Until(() => isHere || wish.IsDropped || attempts > retryTimes || attempts > 0 && !IsListed);
            if (!isHere)
            {
                Debug.LogError("island download fail.");
                yield break;
            }
            var request = GameAssetsManager.LoadAsset<Template>(GetIslandAssetName("Island"));
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is Template)
                _islandPrefabRequest = request;
            else
                request.Unload();
        }
        finally
        {
            _isInLoading = false;
        }
    }

    private bool IsListed => AssetBundleManager.Instance.GetFileManifest(BundleName).Find(BundleName) != null;

    /// <summary>All parts as they look undamaged. Pictures that are missing count too.</summary>
    public IEnumerator LoadAllPartAsset()
    {
        int answers = 0;
        for (int type = 1; type <= IslandData.PartCount; type++)
            for (int level = 1; level <= IslandPartData.MaxLevel; level++)
                CoroutineProxy.Start(LoadIslandPart($"{type}_{level}_0", _ => answers++));
        yield return Wait.Until(() => answers == PartPictures);
    }

    /// <summary>What an island shows as it is now, so that it appears as a whole.</summary>
    public IEnumerator LoadPartsOf(IslandData island)
    {
        foreach (var part in island.PartDataList)
            if (part.IsStanding)
                yield return LoadIslandPart(part.PictureName, null);
    }

    /// <param name="partName">Part type, level and state: "4_3_1".</param>
    public IEnumerator LoadIslandPart(string partName, Action<Sprite?>? callback)
    {
        string name = partName.StartsWith(TextureFolder, StringComparison.Ordinal) ? partName : TextureFolder + partName;
        if (_partRequestDict?.GetValueOrDefault(name) is { } known)
        {
            callback?.Invoke(known.GetAsset(0) as Sprite);
            yield break;
        }
        var request = GameAssetsManager.LoadAsset<Sprite>(GetIslandAssetName(name));
        yield return Wait.Until(request.IsLoadComplete);
        callback?.Invoke(request.GetAsset(0) as Sprite);
        // Two loads of one picture share it: the second is not needed to keep it.
        if (_partRequestDict?.TryAdd(name, request) != true)
            request.Unload();
    }

    public void Unload()
    {
        _islandPrefabRequest?.Unload();
        _islandPrefabRequest = null;
        foreach (var request in _partRequestDict?.Values ?? Enumerable.Empty<GameAssetRequest>())
            request.Unload();
        _partRequestDict = null;
    }
}
