/*
 * Builds the names and paths of puzzle pictures and makes sure their bundles are on the device.
 * DownloadPuzzles sends each picture through CheckAndDownloadSkin and keeps a set of those still
 * outstanding. LoadSprite fetches a single sprite by its path.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Fetches the pictures of the puzzles.</summary>
public sealed class PuzzleAssetsMgr : MonoSingleton<PuzzleAssetsMgr>
{
    private const int Retries = 3;

    /// <summary>The picture on which the player works.</summary>
    public int skinId { get; set; } = 3;

    public static string GetPuzzleAssetBundleName(int skinId) => StringUtils.Format("remote_puzzle_{0}", skinId);
    public static string GetPuzzleAssetBundlePath(int skinId) => StringUtils.Format("Remote/Puzzle/{0}", skinId);
    public static string GetPiecePath(int skinId, int pieceId) => StringUtils.Format("Remote/Puzzle/{0}/pic_{1}", skinId, pieceId);
    public static string GetPieceBlurPath(int skinId, int pieceId) => StringUtils.Format("Remote/Puzzle/{0}/pic_{1}_blur", skinId, pieceId);

    /// <summary>Calls back once, when the last picture is here or has failed.</summary>
    public void DownloadPuzzles(List<int> ids, Action? callback)
    {
        // The set drops duplicates: for 3, 3, 5 it waits for two pictures.
        var waiting = ids.ToHashSet();
        if (waiting.Count == 0)
            callback?.Invoke();
        // Loops over a copy, because a bundle already on the device calls back at once and removes
        // its id from the set during the loop.
        foreach (int id in waiting.ToArray())
        {
            Debug.Log(StringUtils.Format("[PuzzleAssetsMgr] arr[i]: {0}", id));
            CheckAndDownloadSkin(id, _ =>
            {
                // Remove is true only the first time for an id, so a repeated answer cannot call
                // back twice.
                if (waiting.Remove(id) && waiting.Count == 0)
                    callback?.Invoke();
            });
        }
    }

    public void CheckAndDownloadSkin(int skinId, Action<bool> callback)
    {
        string bundle = GetPuzzleAssetBundleName(skinId);
        if (AssetBundleManager.Instance.IsFileExist(bundle))
            callback(true);
        else
            AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(bundle, callback, retryTimes: Retries));
    }

    public static IEnumerator LoadSprite(string spriteName, Action<Sprite?> callback) => GlobalAssets.LoadAsset(spriteName, callback);
}
