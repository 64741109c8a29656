using System.Collections;

namespace Snoutkin.Client;

// Islands are fetched before somebody stands on them.
public sealed partial class GameGeneralMiniLogicMgr
{
    private const int MaxDownloadCount = 6, FirstRemoteIsland = 6;

    private int downloadCount;

    public void PreDownloadIslandBundle() => StartRoutine(DownLoadIslandStep());

    /// <summary>The islands behind the player's, all the way round; the first five came with the game.</summary>
    internal static List<int> IslandsAhead(int current, int maxIsland)
    {
        var islands = new List<int>();
        for (int i = 0, id = current; i < maxIsland; i++)
            if ((id = id % maxIsland + 1) >= FirstRemoteIsland)
                islands.Add(id);
        return islands;
    }

    /// <summary>A desktop hangs on a line that nobody pays by the byte, as a phone does at home.</summary>
    private IEnumerator DownLoadIslandStep()
    {
        yield return Yielders.GetWaitForSeconds(20);
        foreach (int id in IslandsAhead(Player.IslandData.IslandId, Player.MaxIsland))
        {
            string name = "remote_island_" + id.ToString(System.Globalization.CultureInfo.InvariantCulture);
            if (AssetBundleManager.Instance.IsFileExist(name))
                continue;
            yield return Download(name, -100, isOk => downloadCount += isOk ? 1 : 0);
            if (downloadCount >= MaxDownloadCount * 2)
                yield break;
            yield return Yielders.GetWaitForSeconds(2);
        }
    }

    private static IEnumerator Download(string name, int priority, Action<bool> callback)
    {
        bool? result = null;
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(name, isOk => result ??= isOk, null, priority, 3));
        yield return Wait.Until(() => result != null);
        callback(result!.Value);
    }
}
