using System.Collections;

namespace Snoutkin.Client;

/// <summary>The magic tree's looks: a skin of the event, or the one that the game brings along.</summary>
public sealed class MagicTreeAssetsMgr : MonoSingleton<MagicTreeAssetsMgr>
{
    public const string DefaultSkinId = "1";

    private string _skinId = "";

    /// <summary>What the event asks for. The first skin of a login stays.</summary>
    public string SkinId
    {
        get => _skinId;
        set
        {
            // It becomes part of file names.
            if (_skinId.Length == 0 && value.All(static c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-'))
                _skinId = value;
        }
    }

    /// <summary>What is shown.</summary>
    public string UseSkinId { get; private set; } = DefaultSkinId;

    /// <summary>Takes the event's skin when it can be had.</summary>
    public IEnumerator ChooseSkin(Action<bool> callback)
    {
        bool isHere = false;
        UseSkinId = SkinId.Length > 0 && IsInSeason ? SkinId : DefaultSkinId;
        yield return DownloadMagicTreeSkin(UseSkinId, ok => isHere = ok, DownloadPriority.Insert, 1);
        if (!isHere)
            yield return DownloadMagicTreeSkin(UseSkinId = DefaultSkinId, ok => isHere = ok, DownloadPriority.Insert, 3);
        if (UseSkinId != DefaultSkinId)
            foreach (string bundle in BundlesOf(UseSkinId))
                yield return GameAssetsManager.Instance.LoadAssetBundle(bundle);
        callback(isHere);
    }

    /// <summary>A season may have ended since the login.</summary>
    private static bool IsInSeason => ActivityCenterMgr.Instance.GetActivityData(ActivityName.MagicTree)?.SkinName is { } key && SkinUIMgr.Instance.CheckSkinValid(key);

    private static string[] BundlesOf(string skinId) => ["remote_magictree_" + skinId, "remote_magictree_" + skinId + "_texture"];

    public IEnumerator DownloadMagicTreeSkin(string skinId, Action<bool>? callback, int priority, int retryTimes)
    {
        Debug.Log("DownloadMagicTreeSkin skinId: " + skinId);
        bool isAll = true;
        foreach (string bundle in BundlesOf(skinId))
        {
            if (AssetBundleManager.Instance.IsFileExist(bundle))
                continue;
            // One after the other: two urgent downloads would push each other out of the queue.
            bool? isHere = null;
            AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(bundle, ok => isHere = ok, priority: priority, retryTimes: retryTimes));
            yield return Wait.Until(() => isHere != null);
            isAll &= isHere == true;
        }
        callback?.Invoke(isAll);
    }

    /// <summary>A skin brings what looks or sounds different; all else is as in the one that the game brings along.</summary>
    private string PathOf<T>(string name) where T : Asset
    {
        string own = PathIn(UseSkinId, name);
        return UseSkinId != DefaultSkinId && Find<T>(own) ? own : PathIn(DefaultSkinId, name);
    }

    private static string PathIn(string skinId, string name) => "Remote/MagicTree/" + skinId + "/" + name;

    private static bool Find<T>(string path) where T : Asset =>
        GameAssetsManager.GetBundleNameByPath(path) is { } bundle && GameAssetsManager.Instance.GetLoadedAssetBundle(bundle)?.assetBundle.Contains(path, typeof(T)) == true;

    private IEnumerator Load<T>(string name, Action<T?> callback) where T : Asset => GlobalAssets.LoadAsset(PathOf<T>(name), callback);

    public IEnumerator LoadMagicTreeContentTemplate(Action<Template?> callback) => Load("MagicTreeContent", callback);
    public IEnumerator LoadMagicTreeSpriteatlas(Action<SpriteAtlas?> callback) => Load("MagicTree", callback);
    public IEnumerator LoadMagicTreeExhcnageBanner(Action<Sprite?> callback) => Load("magic_tree_exchange_popup_top", callback);
    public IEnumerator LoadSprite(string name, Action<Sprite?> callback) => Load("Texture/" + name, callback);
    public string GetBackgroundAudioName() => PathOf<Sound>("MagicTreeBackground");
    public string GetWaggleAudioName() => PathOf<Sound>("MagicTreeWaggle");

    /// <summary>Gives the place of the tree the skin's pictures of the same names.</summary>
    public IEnumerator Dress(Node place)
    {
        if (UseSkinId == DefaultSkinId)
            yield break;
        foreach (var image in place.GetAllInChildren<Image>())
            yield return Dress(image.Sprite, sprite => image.Sprite = sprite);
        foreach (var snow in place.GetAllInChildren<Particles>())
            yield return Dress(snow.Sprite, sprite => snow.Sprite = sprite);
    }

    private IEnumerator Dress(Sprite? now, Action<Sprite> wear)
    {
        if (now == null || !Find<Sprite>(PathIn(UseSkinId, now.Name)))
            yield break;
        yield return GlobalAssets.LoadAsset<Sprite>(PathIn(UseSkinId, now.Name), own => wear(own ?? now));
    }
}
