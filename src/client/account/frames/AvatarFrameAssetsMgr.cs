using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Knows where the art of a picture frame comes from. The first ten came with the game, the others are downloaded.</summary>
public sealed class AvatarFrameAssetsMgr : MonoSingleton<AvatarFrameAssetsMgr>
{
    private const int FirstDownloaded = 10;
    private const int Attempts = 3;
    private const string BuiltInFrame = "AvatarFrame";
    private const string FrameBundle = "remote_headframe_{0}";
    private const string FramePiece = "Remote/HeadFrame/{0}/{1}";

    private static readonly Action<float, double, double> NoProgress = static (_, _, _) => { };

    public static bool IsInPackageFrame(int frameId) => frameId < FirstDownloaded;

    public static Sprite? GetPicFrameSprite(int picFrameId)
    {
        var atlas = Global.Assets.AvatarAtlas;
        return atlas?.Get(BuiltInFrame + picFrameId.ToString(CultureInfo.InvariantCulture)) ?? atlas?.Get(BuiltInFrame + "0");
    }

    /// <summary>Makes the art of a frame present. A built-in one has nothing to fetch and reports false.</summary>
    public IEnumerator DownloadAvatarFrameId(int frameId, Action<bool>? callback, int priority, int retryTimes)
    {
        bool? isPresent = null;
        if (IsInPackageFrame(frameId))
            isPresent = false;
        else
            AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(StringUtils.Format(FrameBundle, frameId),
                isHere => isPresent ??= isHere, NoProgress, priority, retryTimes));
        while (isPresent == null)
            yield return null;
        callback?.Invoke(isPresent.Value);
    }

    public static IEnumerator LoadAvatarFrameTemplate(int frameId, Action<Template?> callback) => Load(frameId, BuiltInFrame, callback);
    public static IEnumerator LoadSprite(int frameId, string name, Action<Sprite?> callback) => Load(frameId, name, callback);

    /// <summary>The pictures of an animated frame.</summary>
    public static IEnumerator GetMaterial(int frameId, string name, Action<SpriteAtlas?> callback) => Load(frameId, name, callback);

    /// <summary>The clips of an animated frame.</summary>
    public static IEnumerator GetAnimationData(int frameId, string name, Action<ClipData?> callback) => Load(frameId, name, callback);

    private static IEnumerator Load<T>(int frameId, string name, Action<T?> callback) where T : Asset
    {
        var request = GameAssetsManager.LoadAsset<T>(StringUtils.Format(FramePiece, frameId, name));
        yield return Wait.Until(request.IsLoadComplete);
        callback(request.Get<T>());
    }

    /// <summary>Starts one download a frame and waits for none.</summary>
    public IEnumerator PreloadAvatarFrame()
    {
        var frames = UserInfoMgr.Instance.picFrameDataList;
        for (int i = 0; i < frames.Count; i++)
        {
            if (IsInPackageFrame(frames[i].Id))
                continue;
            StartRoutine(DownloadAvatarFrameId(frames[i].Id, null, 0, Attempts));
            yield return null;
        }
    }
}
