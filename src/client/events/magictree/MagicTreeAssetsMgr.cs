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
        UseSkinId = SkinId.Length > 0 ? SkinId : DefaultSkinId;
        yield return DownloadMagicTreeSkin(UseSkinId, ok => isHere = ok, DownloadPriority.Insert, 1);
        if (!isHere)
            yield return DownloadMagicTreeSkin(UseSkinId = DefaultSkinId, ok => isHere = ok, DownloadPriority.Insert, 3);
        callback(isHere);
    }

    public IEnumerator DownloadMagicTreeSkin(string skinId, Action<bool>? callback, int priority, int retryTimes)
    {
        Debug.Log("DownloadMagicTreeSkin skinId: " + skinId);
        bool isAll = true;
        foreach (string bundle in (string[])["remote_magictree_" + skinId, "remote_magictree_" + skinId + "_texture"])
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

    private string PathOf(string name) => "Remote/MagicTree/" + UseSkinId + "/" + name;

    public IEnumerator LoadMagicTreeContentTemplate(Action<Template?> callback) => GlobalAssets.LoadAsset(PathOf("MagicTreeContent"), callback);
    public IEnumerator LoadMagicTreeSpriteatlas(Action<SpriteAtlas?> callback) => GlobalAssets.LoadAsset(PathOf("MagicTree"), callback);
    public IEnumerator LoadMagicTreeExhcnageBanner(Action<Sprite?> callback) => GlobalAssets.LoadAsset(PathOf("magic_tree_exchange_popup_top"), callback);
    public IEnumerator LoadSprite(string name, Action<Sprite?> callback) => GlobalAssets.LoadAsset(PathOf("Texture/" + name), callback);
    public string GetBackgroundAudioName() => PathOf("MagicTreeBackground");
    public string GetWaggleAudioName() => PathOf("MagicTreeWaggle");
}
