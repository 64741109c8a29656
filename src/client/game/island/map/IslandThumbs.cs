using System.Collections;

namespace Snoutkin.Client;

/// <summary>Small pictures of the islands, ten to a download.</summary>
public static class IslandThumbs
{
    private const int GroupSize = 10;

    public static int GetID(int islandId) => (islandId - 1) / GroupSize + 1;

    /// <summary>The callback gets the loaded picture and has to unload it; it is not called when there is none.</summary>
    public static IEnumerator Load(int islandId, Action<GameAssetRequest> callback)
    {
        int group = GetID(islandId);
        bool? isHere = null;
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo("remote_islandthumb_" + group, success => isHere = success));
        yield return Wait.Until(() => isHere != null);
        if (isHere != true)
            yield break;
        GameAssetRequest? request = GameAssetsManager.LoadAsset<Sprite>($"Remote/IslandThumb/{group}/{islandId}");
        try
        {
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is not Sprite)
                yield break;
            callback(request);
            request = null;
        }
        finally
        {
            request?.Unload();
        }
    }
}
