/*
 * Downloads the skins' bundles and loads single assets from them. PreloadShield and LoadPart both
 * go through DownloadShield, which lets only one download per skin run at a time by means of
 * _downloading. The named loaders all end in LoadPart, which first fetches a bundle that is still
 * missing and then loads the asset by its path.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// Every skin has a bundle of its own. All are fetched in the background after the login.
public sealed partial class ShieldSkinMgr
{
    private const int Retries = 3;

    private readonly HashSet<int> _downloading = [];

    /// <summary>
    /// Written the same in any culture, because the number becomes part of names: skin 12 gives
    /// remote_shieldskin_12 and Remote/ShieldSkin/12/SpEvent.
    /// </summary>
    private static string Number(int id) => id.ToString(CultureInfo.InvariantCulture);
    private static string BundleOf(int shieldId) => "remote_shieldskin_" + Number(shieldId);
    private static string PathOf(int shieldId, string name) => $"Remote/ShieldSkin/{Number(shieldId)}/{name}";

    /// <summary>Starts one download a frame.</summary>
    public IEnumerator PreloadShield()
    {
        // Reads the list anew at each step, since an answer from the server may replace it between
        // two frames.
        for (int i = 0; i < Data.SkinItemDataList.Count; i++)
        {
            StartRoutine(DownloadShield(Data.SkinItemDataList[i].ID, null, DownloadPriority.Default, Retries));
            yield return null;
        }
    }

    public IEnumerator DownloadShield(int shieldId, Action<bool>? callback, int priority, int retryTimes)
    {
        // Whoever comes second finds the file there.
        yield return Wait.Until(() => !_downloading.Contains(shieldId));
        bool? result = null;
        _downloading.Add(shieldId);
        try
        {
            // Only the first answer counts: later ones leave result as it is.
            AssetBundleManager.Instance.DownloadRemoteFile(
                new DownLoadFileInfo(BundleOf(shieldId), isOk => result ??= isOk, null, priority, retryTimes));
            yield return Wait.Until(() => result != null);
        }
        finally
        {
            // Frees the skin even if the download call throws; otherwise later calls for it would
            // wait for ever. It happens before the callback, which may therefore ask for the same
            // skin again.
            _downloading.Remove(shieldId);
        }
        callback?.Invoke(result!.Value);
        // Sent after a failed download as well, so a listener cannot take it as proof that the
        // bundle is there.
        EventCenter.Invoke(EventNames.OnShieldSkinBundleDowload, shieldId);
    }

    /// <summary>After a first login the worn skin is asked for before its bundle has come.</summary>
    internal static bool IsOnTheWay(int shieldId)
    {
        // True only for a bundle that the manifest lists and that has no file yet. One that the
        // manifest does not know gives false, and LoadPart then goes straight to loading.
        var files = AssetBundleManager.Instance;
        return files.GetFileManifest(BundleOf(shieldId)).Find(BundleOf(shieldId)) is { } file && !files.IsFileExists(file);
    }

    private IEnumerator LoadPart<T>(int shieldId, string name, Action<T?>? callback) where T : Asset
    {
        // The result of the download is not looked at: the load is tried in either case, and the
        // callback gets null when no asset of type T comes out.
        if (IsOnTheWay(shieldId))
            yield return DownloadShield(shieldId, null, DownloadPriority.Default, Retries);
        var request = GameAssetsManager.LoadAsset<T>(PathOf(shieldId, name));
        yield return Wait.Until(request.IsLoadComplete);
        callback?.Invoke(request.GetAsset(0) as T);
    }

    /// <summary>
    /// T follows from the type of the callback, here Template and further down Sprite, SpriteAtlas
    /// or ClipData. The names are the same for each skin; only the folder differs.
    /// </summary>
    public IEnumerator LoadShieldTemplate(int skinId, Action<Template?>? callback) => LoadPart(skinId, "ShieldPrefab", callback);
    public IEnumerator LoadSprite(int shieldId, string spName, Action<Sprite?>? callback) => LoadPart(shieldId, spName, callback);
    public IEnumerator GetMaterial(int shieldId, string name, Action<SpriteAtlas?>? callback) => LoadPart(shieldId, name, callback);
    public IEnumerator GetSkeletonDataAsset(int shieldId, string name, Action<ClipData?>? callback) => LoadPart(shieldId, name, callback);

    public IEnumerator LoadFrontSprite(int shieldId, Action<Sprite?>? callback) => LoadSprite(shieldId, "SpFront", callback);
    public IEnumerator LoadEventSprite(int shieldId, Action<Sprite?>? callback) => LoadSprite(shieldId, "SpEvent", callback);
    public IEnumerator LoadMainSlotSprite(int shieldId, Action<Sprite?>? callback) => LoadSprite(shieldId, "MainSlot", callback);
    public IEnumerator LoadMainSlotIconSprite(int shieldId, Action<Sprite?>? callback) => LoadSprite(shieldId, "MainIcon", callback);
    public IEnumerator LoadMainBubbleSprite(int shieldId, Action<Sprite?>? callback) => LoadSprite(shieldId, "Bubble", callback);

    public IEnumerator GetRotateSkeletonMaterial(int shieldId, Action<SpriteAtlas?>? callback) =>
        GetMaterial(shieldId, "get_shield_anim_Material", callback);
    public IEnumerator GetRotateSkeletonAsset(int shieldId, Action<ClipData?>? callback) =>
        GetSkeletonDataAsset(shieldId, "get_shield_anim_SkeletonData", callback);
    public IEnumerator GetBreakSkeletonMaterial(int shieldId, Action<SpriteAtlas?>? callback) =>
        GetMaterial(shieldId, "orbelle_shield_broken_Material", callback);
    public IEnumerator GetBreakSkeletonAsset(int shieldId, Action<ClipData?>? callback) =>
        GetSkeletonDataAsset(shieldId, "orbelle_shield_broken_SkeletonData", callback);
}
