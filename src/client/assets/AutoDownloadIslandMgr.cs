/*
 * Downloads island bundles one after another in slow background routines. PreDownloadIslandBundle
 * starts the long run, which asks for the islands of friends, fetches those not yet on the device
 * and then goes on to neighbouring ones; two events start further rounds for friends or for
 * revenge targets. The rounds for players go through DownloadIslandByUids, which also collects the
 * islands of friends in _friendIslands. GetIslandIds reads that list, so the friends have to be
 * done before the neighbourhood is worked out.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// Fetches islands before the player sees them: those of friends and of players to take revenge on, and those around.
/// It takes its time and never stands in the way of a download that somebody waits for.
/// </summary>
public sealed class AutoDownloadIslandMgr : MonoSingleton<AutoDownloadIslandMgr>
{
    private const string IslandBundle = "remote_island_";
    private const int MaxDownloadCount = 3, Attempts = 3;

    /// <summary>These came with the program.</summary>
    private const int LastShippedIsland = 5;

    private const float StartDelay = 20, Pause = 2;

    private readonly List<int> _friendIslands = [];
    private List<AttackTargetData> _revengeList = [];
    private Routine? _revengeCor, _downladFriendCor;
    private int downloadCount;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.DownloadFriendIslandEvent, OnDownloadFriendIsland),
        (EventNames.DownloadRevengeListIslandEvent, OnDownloadRevengeListIsland),
    ];

    public void PreDownloadIslandBundle() => StartRoutine(StartDownload());

    private IEnumerator StartDownload()
    {
        yield return Yielders.GetWaitForSeconds(StartDelay);
        yield return DownloadFriendListIsland(null);
        yield return DownloadNeighbourhood();
    }

    private void OnDownloadFriendIsland(object? args)
    {
        // A round still under way is left to finish, and the event starts no second one beside it.
        if (_downladFriendCor is not { IsDone: false })
            _downladFriendCor = StartRoutine(DownloadFriendListIsland(null));
    }

    private void OnDownloadRevengeListIsland(object? args)
    {
        _revengeList = args as List<AttackTargetData> ?? [];
        if (_revengeCor is not { IsDone: false })
            _revengeCor = StartRoutine(DownloadIslandByUids(_revengeList.ConvertAll(static target => target.Uid), null));
    }

    public IEnumerator DownloadFriendListIsland(Action? callback) =>
        DownloadIslandByUids(GameFriendMgr.Instance.GetFriendDataList().ConvertAll(static friend => friend.Uid), callback);

    public IEnumerator DownloadIslandByUids(List<int> uids, Action? callback)
    {
        foreach (int uid in uids)
        {
            // 0 stands for no answer: it remains if the reply has a return code other than 0.
            int island = 0;
            yield return UserInfoMgr.RequestUserOrbelleData(uid, reply =>
            {
                if (JsonUtils.GetRequestRet(reply) == 0)
                    island = JsonUtils.GetInt(JsonUtils.GetJson(reply, "orbelle"), "cur_orbelle");
            });
            if (island == 0)
            {
                yield return Wait.Seconds(0.5f + RandomPart());
                continue;
            }
            // Noted before the look at the disk, since the neighbours of an island already here
            // are wanted too. Two friends on one island enter it twice.
            if (GameFriendMgr.Instance.HasFriend(uid))
                _friendIslands.Add(island);
            if (AssetBundleManager.Instance.IsFileExist(IslandBundle + island))
            {
                yield return Wait.Seconds(1 + RandomPart());
                continue;
            }
            yield return Download(island, null);
            yield return Yielders.GetWaitForSeconds(Pause);
        }
        callback?.Invoke();
    }

    /// <summary>
    /// From 0.5 up to 1, so the pauses above come to 1 to 1.5 seconds without an answer and 1.5 to
    /// 2 for a file already here.
    /// </summary>
    private static float RandomPart() => 0.5f + Random.Shared.NextSingle() / 2;

    /// <summary>Ends with the first report: what the queue still tries afterwards is its own business.</summary>
    private static IEnumerator Download(int island, Action<bool>? onEnd)
    {
        // Null until the first report; ??= then holds that answer against a later one from the
        // queue.
        bool? isLoaded = null;
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(IslandBundle + island,
            success => isLoaded ??= success, priority: DownloadPriority.Auto, retryTimes: Attempts));
        yield return Wait.Until(() => isLoaded != null);
        onEnd?.Invoke(isLoaded == true);
    }

    /// <summary>The islands beside those of friends, and the player's next one.</summary>
    public List<int> GetIslandIds()
    {
        // A friend on 7 gives 8, 6, 9 and 5; the player's own 10, with 12 as MaxIsland, adds 11.
        // Ids below 1 or above MaxIsland can occur here, and DownloadNeighbourhood drops them.
        var ids = new List<int>();
        for (int offset = 1; offset <= 2; offset++)
            foreach (int island in _friendIslands)
                ids.AddRange([island + offset, island - offset]);
        int own = Global.UserData.IslandData.IslandId;
        if (own != Global.UserData.MaxIsland)
            ids.Add(own + 1);
        return ids;
    }

    /// <summary>Both ways from the player's own island, to the last one and to those that came with the program.</summary>
    internal static List<int> GetRange(int own, int last)
    {
        var ids = new List<int>();
        // For own 7 and last 9 this gives 8, 6, 9: 5 was shipped and 10 is beyond the end, so the
        // loop stops at k = 3.
        for (int k = 1; k < last && (own + k <= last || own - k > LastShippedIsland); k++)
        {
            if (own + k <= last)
                ids.Add(own + k);
            if (own - k > LastShippedIsland)
                ids.Add(own - k);
        }
        return ids;
    }

    private IEnumerator DownloadNeighbourhood()
    {
        var near = GetIslandIds();
        // The near ids set the size of the round, with 2 * 3 = 6 on top for the wider range: 5
        // near ids allow 11 downloads. Failures and files already here do not use it up.
        int limit = near.Count + 2 * MaxDownloadCount, last = Global.UserData.MaxIsland;
        foreach (int island in near.Concat(GetRange(Global.UserData.IslandData.IslandId, last)).Where(id => id > 0 && id <= last))
        {
            if (AssetBundleManager.Instance.IsFileExist(IslandBundle + island))
                continue;
            yield return Download(island, success => downloadCount += success ? 1 : 0);
            if (downloadCount >= limit)
                yield break;
            yield return Yielders.GetWaitForSeconds(Pause);
        }
    }
}
