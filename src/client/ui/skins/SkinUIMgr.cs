using System.Collections;

namespace Snoutkin.Client;

/// <summary>Fetches the skins that parts of windows wear for a while, and hands out their pictures.</summary>
public sealed class SkinUIMgr : MonoSingleton<SkinUIMgr>
{
    public const string LogTag = "[SkinUIMgr]";
    private const int DownloadSeconds = 10;

    private readonly Dictionary<string, AssetBundle> _skinUIAssetBundle = [];
    private readonly HashSet<string> _skinDownloadList = [];

    /// <summary>Downloaded pictures by skin and name: "winter_Banner".</summary>
    public Dictionary<string, Texture> SkinUIImages { get; } = [];
    public SkinUIConfigData Data { get; } = new();

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.LoginSuccess, GetConfig), (EventNames.NewDays, FetchSeason)];

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (var bundle in _skinUIAssetBundle.Values)
            GameAssetsManager.Instance.UnloadBundle(bundle.Name);
    }

    private void GetConfig(object? _) => StartRoutine(
        ConfigCenterMgr.Instance.RequestConfig<Pb.CommonSkinKeyNameConfigAry>(ConfigKeys.CommonSkinKeyNameConfig, table =>
        {
            Data.ParseConfig(table);
            FetchSeason(null);
        }));

    /// <summary>All windows wear it, so it is fetched before the first one opens. What could not be had is tried again on the next day.</summary>
    private void FetchSeason(object? _) => StartRoutine(DownloadSkinUIBundle(SeasonTrim.SkinKey));

    public string GetSkinName(string skinKey) => Data.GetSkinName(skinKey);

    /// <summary>Whether the table, not an activity, has a skin for the key now.</summary>
    public bool CheckSkinValid(string skinKey) => Data.CheckSkinValid(skinKey);
    public SkinUISkinType GetSkinType(string skinKey) => Data.GetSkinType(skinKey);
    public void SetActSkinNameCfg(string actName, string skinId) => Data.SetActSkinNameCfg(actName, skinId);

    public IEnumerator DownloadSkinUIBundle(string skinKey)
    {
        if (string.IsNullOrEmpty(skinKey))
        {
            Debug.Log($"{LogTag} DownloadSkinUIBundle skinKey is null ");
            yield break;
        }
        string bundleName = GetSkinName(skinKey);
        Debug.Log($"{LogTag} DownloadSkinUIBundle bundleName: {bundleName}");
        if (bundleName.Length == 0 || _skinUIAssetBundle.ContainsKey(bundleName) || GetSkinType(skinKey) != SkinUISkinType.AssetBundle)
            yield break;
        string assetbundleName = $"remote_{skinKey}_{bundleName}".ToLowerIgnoreLocation();
        Debug.Log($"{LogTag} DownloadSkinUIBundle assetbundleName: {assetbundleName}");
        yield return GameAssetsManager.Instance.LoadAssetBundle(assetbundleName);
        if (GameAssetsManager.Instance.GetLoadedAssetBundle(assetbundleName)?.assetBundle is not { } bundle)
            yield break;
        _skinUIAssetBundle.TryAdd(bundleName, bundle);
        EventCenter.Invoke(EventNames.SkinUIDownloadComplete, skinKey);
    }

    /// <summary>One picture after the other; one that cannot be had is left out.</summary>
    public IEnumerator DownloadSkinUIImage(string skinKey)
    {
        string name = GetSkinName(skinKey);
        if (name.Length == 0 || IsSkinUIImagesReady(name) || !_skinDownloadList.Add(name))
            yield break;
        try
        {
            foreach (var (key, path) in I18NManager.Instance.QueryCdnImageUrlLikeKey(name))
                if (!SkinUIImages.ContainsKey(key))
                    yield return DownloadImage(key, path);
        }
        finally
        {
            _skinDownloadList.Remove(name);
        }
    }

    private IEnumerator DownloadImage(string key, string path)
    {
        Texture? texture = null;
        bool isDone = false;
        DownloadHelper.DownloadTexture(GameConfig.GetCdnImageUrl(path, GameConfig.DefaultDirectoryName),
            received => (texture, isDone) = (received, true), DownloadSeconds);
        // A picture that is on the device already is there at once; its listeners may be the ones who asked for it.
        yield return null;
        yield return Wait.Until(() => isDone);
        if (texture == null)
            yield break;
        SkinUIImages[key] = texture;
        EventCenter.Invoke(EventNames.SkinUIDownloadComplete, key);
    }

    public bool IsSkinUIImagesReady(string skinName) =>
        skinName.Length > 0 && I18NManager.Instance.QueryCdnImageUrlLikeKey(skinName) is { Count: > 0 } all && all.Keys.All(SkinUIImages.ContainsKey);

    public AssetBundle? GetSkinUIBundle(string skinName) => _skinUIAssetBundle.GetValueOrDefault(skinName);
    public Sprite? GetSpriteFromAB(string skinName, string spriteName) => GetSkinUIBundle(skinName)?.Load<Sprite>(spriteName);
    public Sprite? GetSprite(string key, string spriteName) => GetSpriteFromAB(GetSkinName(key), spriteName);
    public Template? GetPrefab(string key, string objectName) => GetSkinUIBundle(GetSkinName(key))?.Load<Template>(objectName);

    public Sprite? GetSpriteFromImages(string key, string spriteName) =>
        SkinUIImages.TryGetValue(GetSkinName(key) + "_" + spriteName, out var texture) ? Sprite.Of(texture, spriteName) : null;
}
