/*
 * Awake notes the names of the figure's own sheet and clips, asks which skin is in force and calls
 * SetupSkeleton. If the skin's file is on the device, InitSkeleton loads both assets and puts them
 * on together; otherwise the file is only requested, and the skin goes on with a later call of
 * SetupSkeleton. Callbacks reach the figure's events through fields, so they can be set at any
 * time.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Gives a moving figure the clips and the picture sheet of a skin.</summary>
public sealed class SkinUISkeleton : Component
{
    private const int Attempts = 3;

    [Child] private ClipPlayer _skeleton = null!;
    private Action<string>? _skeletonCallback;
    private Action<string, string>? _skeletonEventCallback;

    public string skinKey = "";

    /// <summary>The sheet's name; a skin has its own under the same one.</summary>
    public string materialName = "";
    public string skeletonDataAssetName { get; private set; } = "";
    public string skinName { get; private set; } = "";
    public string remoteFilePath { get; private set; } = "";

    protected override void Awake()
    {
        if (materialName.Length == 0)
            materialName = _skeleton.Sheet?.Name ?? "";
        skeletonDataAssetName = _skeleton.Data?.Name ?? "";
        // Read only here, so skinKey has to be set before Awake; a later change alters neither the
        // skin name nor the paths.
        skinName = SkinUIMgr.Instance.GetSkinName(skinKey);
        // "winter_fox" becomes the folder "winter/fox", while GetRemoteFileName keeps the
        // underscore: "remote_winter_fox".
        remoteFilePath = skinName.Replace('_', '/');
        SetupSkeleton();
    }

    /// <param name="callback">Gets the name of a clip that has ended.</param>
    public void SetSkeletonCallback(Action<string>? callback) => _skeletonCallback = callback;
    public void SetSkeletonEventCallback(Action<string, string>? callback) => _skeletonEventCallback = callback;

    public string GetRemoteFileName() => ("remote_" + skinName).ToLowerIgnoreLocation();
    public string GetSkeletonDataAssetFileName() => $"Remote/{remoteFilePath}/{skeletonDataAssetName}";
    public string GetMaterialFileName() => $"Remote/{remoteFilePath}/{materialName}";

    public void SetupSkeleton()
    {
        // Without a key or a skin in force the figure keeps its own look.
        if (skinKey.Length == 0 || skinName.Length == 0)
            return;
        string file = GetRemoteFileName();
        Debug.Log("[SkinUISkeleton] " + file);
        if (AssetBundleManager.Instance.IsFileExist(file))
            CoroutineProxy.Start(InitSkeleton());
        else
            AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(file, null, null, DownloadPriority.Default, Attempts));
    }

    public IEnumerator InitSkeleton()
    {
        Debug.Log("[SkinUISkeleton] " + GetMaterialFileName());
        var sheet = GameAssetsManager.LoadAsset<SpriteAtlas>(GetMaterialFileName());
        yield return Wait.Until(sheet.IsLoadComplete);
        Debug.Log("[SkinUISkeleton] " + GetSkeletonDataAssetFileName());
        var data = GameAssetsManager.LoadAsset<ClipData>(GetSkeletonDataAssetFileName());
        yield return Wait.Until(data.IsLoadComplete);
        // The routine runs on CoroutineProxy, not on this component, which may be gone after the
        // waits. Sheet and clips are changed only as a pair: if either did not load, the figure
        // keeps both old ones.
        if (!this.IsAlive() || sheet.GetAsset(0) is not SpriteAtlas pictures || data.GetAsset(0) is not ClipData clips)
            yield break;
        (_skeleton.Sheet, _skeleton.Data) = (pictures, clips);
        _skeleton.Initialize();
        // Connected only once the skin is on, so clips that end before that are not reported.
        _skeleton.OnEvent += OnSkeletonEventCallback;
        _skeleton.OnComplete += OnSkeletonCallback;
    }

    private void OnSkeletonEventCallback(string name, string text) => _skeletonEventCallback?.Invoke(name, text);
    private void OnSkeletonCallback(string clip) => _skeletonCallback?.Invoke(clip);
}
