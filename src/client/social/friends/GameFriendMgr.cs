/*
 * Keeps friends in a dictionary by uid and answers lookups from it. Loading fills it from the
 * local file and the server's pages; NewFriendAdd events and OnDelFriend then change single
 * entries, and each real change is written to the file. Until IsFriendDataReady is true, a missing
 * uid does not prove that somebody is a stranger.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The player's friends: at once from the last session's file, then as the server knows them.</summary>
public sealed partial class GameFriendMgr : MonoSingleton<GameFriendMgr>
{
    private Dictionary<int, GameFriendData> _friendDict = [];

    /// <summary>Grows whenever a friendship ends.</summary>
    private int _ended;

    public bool IsFriendDataReady { get; private set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.NewFriendAdd, OnNewFriendAdd),
        (EventNames.RefreshGameFriend, OnRefresh),
        (EventNames.AnswerLost, OnRefresh),
    ];

    public bool HasFriend(int uid) => _friendDict.ContainsKey(uid);

    public bool HasFriend(string uid) => int.TryParse(uid, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) && HasFriend(number);

    /// <summary>Always hands over somebody; a stranger is called by the number.</summary>
    public bool GetFriendData(int uid, out GameFriendData data)
    {
        bool isFriend = _friendDict.TryGetValue(uid, out var friend);
        data = friend ?? new GameFriendData(uid, uid.ToString(CultureInfo.InvariantCulture), "", SexClassify.Sex.female);
        return isFriend;
    }

    public List<GameFriendData> GetFriendDataList() => [.. _friendDict.Values];

    public static List<T> GetFriendListByName<T>(List<T>? wholeList, string? keyWord) where T : PlayerBaseData
    {
        if (wholeList == null || string.IsNullOrEmpty(keyWord))
            return [];
        string wanted = keyWord.ToLowerIgnoreLocation();
        return wholeList.FindAll(player => player?.Name?.ToLowerIgnoreLocation().Contains(wanted, StringComparison.Ordinal) == true);
    }

    public static GameFriendType[] ParseFriendType(string text) =>
        [.. text.Split(',').Where(static part => int.TryParse(part, CultureInfo.InvariantCulture, out _))
            .Select(static part => (GameFriendType)int.Parse(part, CultureInfo.InvariantCulture))];

    private void OnNewFriendAdd(object? player)
    {
        // TryAdd leaves a known friend's entry untouched, so a repeated event neither replaces it
        // nor writes the file again.
        if (player is not PlayerBaseData friend || !_friendDict.TryAdd(friend.Uid, new GameFriendData(friend)))
            return;
        SaveFriendDataToFile();
    }

    public void OnDelFriend(int uid)
    {
        // Counted even when the uid is unknown here: a LoadFromServer under way compares this
        // number with the one it began with, and loads again if they differ.
        _ended++;
        if (!_friendDict.Remove(uid))
            return;
        // Raised after the removal, so a listener that asks HasFriend already gets false.
        EventCenter.Invoke(EventNames.DelFriendEvent, uid);
        SaveFriendDataToFile();
    }
}
