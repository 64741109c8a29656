/*
 * Keeps the ids of the wheel and play button skins and builds bundle and template names from them.
 * SetupWheelSkin first takes the ids saved on the device, then starts one routine per skin, which
 * waits for the skin data, saves the new id and requests bundles that are missing. An empty id
 * stands for "no skin" throughout and makes each derived name empty. CheckSkinTemplateExists is
 * the question to ask before the skins are used.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Finds out which skins wheel and play button wear, and fetches them. A skin that arrives now is worn from the next start on.</summary>
public sealed class WheelAssetsMgr : MonoSingleton<WheelAssetsMgr>
{
    private const string wheelSkinKey = "wheel", playButtonSkinKey = "playbutton";
    private const string wheelSkinPrefixKey = "remote_wheel_", playButtonSkinRrefixKey = "remote_playbutton_";
    private const string texturesSuffix = "_textures", logTag = "[WheelAssetsMgr]";
    private const int DownloadTries = 3;

    public string wheelSkinId { get; private set; } = "";
    public string playButtonSkinId { get; private set; } = "";

    /// <summary>
    /// An empty id must not leave a bare prefix that looks like a name. With the id "a1" the
    /// textures bundle is "remote_wheel_a1_textures", with "" it is "".
    /// </summary>
    private static string Join(string prefix, string id, string suffix = "") => id.Length == 0 ? "" : prefix + id + suffix;

    public string GetWheelABName() => Join(wheelSkinPrefixKey, wheelSkinId);
    public string GetWheelTexturesABName() => Join(wheelSkinPrefixKey, wheelSkinId, texturesSuffix);
    public string GetPlayButtonABName() => Join(playButtonSkinRrefixKey, playButtonSkinId);
    public string GetWheelTemplateName() => Join("Remote/Wheel/", wheelSkinId, "/Wheel");
    public string GetPlayButtonTemplateName() => Join("Remote/PlayButton/", playButtonSkinId, "/PlayButton");

    public void SetupWheelSkin()
    {
        // The saved ids are read before the routines start, so the names can be used while the
        // skin data is still loading.
        wheelSkinId = PlainName(DevicePrefs.GetString(PrefsKeys.WheelSkinId));
        playButtonSkinId = PlainName(DevicePrefs.GetString(PrefsKeys.PlayButtonSkinId));
        StartRoutine(CheckAndDownloadWheelSkin(wheelSkinKey, PrefsKeys.WheelSkinId, wheelSkinPrefixKey));
        StartRoutine(CheckAndDownloadPlayButtonSkin(playButtonSkinKey, PrefsKeys.PlayButtonSkinId, playButtonSkinRrefixKey));
    }

    /// <summary>The names come from a downloaded table and become parts of paths: anything but a plain name is no skin.</summary>
    private static string PlainName(string? id) => id != null && id.All(static c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-') ? id : "";

    /// <summary>Skins are worn together, and only when all their files are here.</summary>
    public bool CheckSkinTemplateExists() =>
        !Global.IsNoviceGuide() && IsHere(GetPlayButtonABName()) && IsHere(GetWheelABName()) && IsHere(GetWheelTexturesABName());

    /// <summary>
    /// An empty name is never here, so if either skin has no id, CheckSkinTemplateExists says no
    /// for both.
    /// </summary>
    private static bool IsHere(string bundle) => bundle.Length > 0 && AssetBundleManager.Instance.IsFileExist(bundle);

    private IEnumerator CheckAndDownloadWheelSkin(string skinKey, string prefsKey, string prefixKey)
    {
        // The callback sets wheelSkinId before this step ends, and both names below are built from
        // it.
        yield return GetSkinId(skinKey, prefsKey, id => wheelSkinId = id);
        CheckAndDownload(Join(prefixKey, wheelSkinId));
        CheckAndDownload(Join(prefixKey, wheelSkinId, texturesSuffix));
    }

    private IEnumerator CheckAndDownloadPlayButtonSkin(string skinKey, string prefsKey, string prefixKey)
    {
        yield return GetSkinId(skinKey, prefsKey, id => playButtonSkinId = id);
        CheckAndDownload(Join(prefixKey, playButtonSkinId));
    }

    private static IEnumerator GetSkinId(string skinKey, string prefsKey, Action<string> callback)
    {
        // The pattern covers a manager that does not exist yet as well as one whose data is still
        // loading. There is no time limit.
        yield return Wait.Until(static () => SkinUIMgr.Instance is { Data.IsLoad: true });
        string id = PlainName(SkinUIMgr.Instance.GetSkinName(skinKey));
        Debug.Log($"{logTag} {skinKey} skin: {id}");
        // An empty id is saved too, so a skin that is no longer named is forgotten at the next
        // start.
        DevicePrefs.SetString(prefsKey, id);
        DevicePrefs.Save();
        callback(id);
    }

    private static void CheckAndDownload(string bundle)
    {
        if (bundle.Length == 0)
            return;
        Debug.Log($"{logTag} {bundle}");
        // The download is only requested, not awaited; whether it arrived shows in a later IsHere.
        if (!IsHere(bundle))
            AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(bundle, null, null, 0, DownloadTries));
    }

    public static IEnumerator LoadSprite(string spriteName, Action<Sprite?> callback)
    {
        var request = GameAssetsManager.LoadAsset<Sprite>(spriteName);
        yield return Wait.Until(request.IsLoadComplete);
        // An asset that is no Sprite reaches the callback as null, so callers have to expect that.
        callback(request.GetAsset(0) as Sprite);
    }
}
