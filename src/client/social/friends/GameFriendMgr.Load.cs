using System.Collections;
using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Where the list comes from, and where it is kept.
public sealed partial class GameFriendMgr
{
    private const string LocalFilePrefix = "FriendDataInfo";
    private const float SecondsBetweenAttempts = 10;

    private static string LocalFile
    {
        get
        {
            string uid = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);
            return DataFolder.File(Path.Combine("Friend_" + uid, $"{LocalFilePrefix}{uid}.bytes"));
        }
    }

    private void OnEnterMainScene(object? _) => StartRoutine(PreLoadFriendData());
    private void OnRefresh(object? _) => StartRoutine(LoadFromServer(isCached: true));

    private IEnumerator PreLoadFriendData()
    {
        // Whoever needed it earlier has it from the server already.
        IsFriendDataReady = IsFriendDataReady || LoadFromLocal();
        yield return LoadFromServer(IsFriendDataReady);
        // An unknown list must not count as an empty one: messages of strangers are dropped.
        while (!IsFriendDataReady)
        {
            yield return Yielders.GetWaitForSeconds(SecondsBetweenAttempts);
            yield return LoadFromServer(isCached: false);
        }
    }

    /// <summary>For whoever needs the list before anything else has asked for it.</summary>
    public IEnumerator LoadFriendData()
    {
        if (IsFriendDataReady)
            yield break;
        if (LoadFromLocal())
            IsFriendDataReady = true;
        else
            yield return LoadFromServer(isCached: false);
    }

    /// <summary>A list that is already in use can wait for its pages; a first one asks for all of them at once.</summary>
    private IEnumerator LoadFromServer(bool isCached)
    {
        JToken? first = null;
        int ended = _ended;
        var gone = _friendDict.Keys.ToHashSet();
        yield return LoadFriendPage(1, reply => first = reply);
        if (first == null)
            yield break;
        UpdateFriendDict(first, gone);
        int pageCount = JsonUtils.GetInt(first, "totalPage"), answers = 1;
        for (int page = 2; page <= pageCount; page++)
        {
            var load = StartRoutine(LoadFriendPage(page, reply =>
            {
                answers++;
                // Who stood on a lost page is not known to have gone.
                if (reply == null)
                    gone.Clear();
                UpdateFriendDict(reply, gone);
            }));
            if (isCached)
                yield return load;
        }
        while (answers < pageCount)
            yield return null;
        IsFriendDataReady = true;
        // Who has left meanwhile can stand on a page again, and whoever moved up in the list on none.
        if (ended != _ended)
        {
            yield return LoadFromServer(isCached: true);
            yield break;
        }
        // They ended it while the player was away.
        foreach (int uid in gone)
            OnDelFriend(uid);
        SaveFriendDataToFile();
    }

    private static IEnumerator LoadFriendPage(int pageId, Action<JToken?> callback) =>
        HTTP.Ask(URLs.UserfriendAll, new WebForm { { "page", pageId } }, callback, isTold: false);

    /// <param name="gone">Whom no page has named yet.</param>
    private void UpdateFriendDict(JToken? reply, HashSet<int> gone)
    {
        foreach (var friend in JsonUtils.GetArray(reply, "list"))
        {
            int uid = JsonUtils.GetInt(friend, "uid");
            gone.Remove(uid);
            if (uid == Global.UserData.Uid)
                continue;
            if (_friendDict.TryGetValue(uid, out var known))
                known.SetData(friend);
            else
                _friendDict[uid] = new GameFriendData(friend);
        }
    }

    private void SaveFriendDataToFile()
    {
        FileEx.WriteAllBytes(LocalFile, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(_friendDict)));
        Debug.Log("[FriendData] save friend data to " + LocalFile);
    }

    /// <returns>Whether it is known from there who the friends are.</returns>
    private bool LoadFromLocal()
    {
        if (!FileEx.Exists(LocalFile))
            return false;
        try
        {
            _friendDict = JsonConvert.DeserializeObject<Dictionary<int, GameFriendData>>(Encoding.UTF8.GetString(FileEx.ReadAllBytes(LocalFile))) ?? [];
        }
        catch (Exception e) when (e is JsonException or IOException)
        {
            Debug.LogError($"{LocalFile}Deserialize fail, with exception : {e.Message}");
            return false;
        }
        return true;
    }
}
