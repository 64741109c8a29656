using System.Collections;

namespace Snoutkin.Client;

/// <summary>Fetches the pictures of the puzzles.</summary>
public sealed class PuzzleAssetsMgr : MonoSingleton<PuzzleAssetsMgr>
{
    /// <summary>The running puzzle; 0 without one.</summary>
    public int skinId { get; set; }

    public static string GetPiecePath(int skinId, int pieceId) => StringUtils.Format("Remote/Puzzle/{0}/pic_{1}", skinId, pieceId);

    public void CheckAndDownloadSkin(int skinId, Action<bool> callback)
    {
        if (skinId < 1 || GameAssetsManager.GetBundleNameByPath(GetPiecePath(skinId, 1)) is not { } bundle)
            callback(false);
        else if (AssetBundleManager.Instance.IsFileExist(bundle))
            callback(true);
        else
            AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(bundle, callback));
    }

    public static IEnumerator LoadSprite(string spriteName, Action<Sprite?> callback) => GlobalAssets.LoadAsset(spriteName, callback);
}
