/*
 * Holds the server's answer about friends who can be called back, and remembers on the device who
 * has been called. RecallFriendsData reads the answer into rows, rewards, limits and boxes, and
 * ends by choosing the friends on offer with the help of RecallRecord. RecallRecord keeps two
 * entries in UserPrefs for the current player, one for the day and one for the round. After a
 * sending, Add writes both, and the next choice reads them.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A friend who could be called back.</summary>
public sealed class RecallItemData(int idx, bool selected, GameFriendData friendData)
{
    /// <summary>
    /// The place in the server's full list, from 0, and not the place among those on offer.
    /// </summary>
    public int Idx { get; } = idx;
    public bool Selected { get; set; } = selected;
    public GameFriendData FriendData { get; } = friendData;
}

public enum RecallFriendsGiftBoxStatus { Normal = 0, Complete = 1, Claimed = 2 }

/// <summary>A box for a number of friends who have come back.</summary>
public sealed class RecallFriendsGiftBoxData(int idx, int succCallNum, int callNum, int step, List<RewardItemData> rewards)
{
    public int Idx { get; } = idx;
    public int SuccCallNum { get; } = succCallNum;
    public int CallNum { get; } = callNum;

    /// <summary>1 while it waits to be opened.</summary>
    public int Step { get; set; } = step;
    public List<RewardItemData> Rewards { get; } = rewards;

    /// <summary>
    /// Step is looked at before the counts. For a box that needs 3 friends, step 1 is Complete
    /// whatever the count; step 0 is Normal with 2 friends back and Claimed with 3. So setting Step
    /// to 0 after a claim turns a reached box into Claimed.
    /// </summary>
    public RecallFriendsGiftBoxStatus Status => Step switch
    {
        1 => RecallFriendsGiftBoxStatus.Complete,
        0 when SuccCallNum >= CallNum => RecallFriendsGiftBoxStatus.Claimed,
        _ => RecallFriendsGiftBoxStatus.Normal,
    };
}

/// <summary>Friends who have stopped playing, and what calling them pays.</summary>
public sealed class RecallFriendsData
{
    private readonly List<RecallItemData> _recallList;

    public RecallFriendsData(JToken? json)
    {
        _recallList = [.. JsonUtils.GetArray(json, "data").Select(static (friend, i) => new RecallItemData(i, false, new GameFriendData(friend)))];
        var reward = JsonUtils.GetJson(json, "reward");
        FriendRewardNum = JsonUtils.GetInt(JsonUtils.GetJson(reward, "callR"), "tili");
        RecallRewardNum = JsonUtils.GetInt(JsonUtils.GetJson(reward, "backR"), "tili");
        var boxes = JsonUtils.GetJson(json, "callReward");
        SuccCallbackNum = JsonUtils.GetInt(boxes, "succCallRewardCount");
        var limit = JsonUtils.GetJson(json, "limit");
        (MaxReq, Day, Len, Max, Build) = (JsonUtils.GetInt(limit, "max_req"), JsonUtils.GetInt(limit, "day"), JsonUtils.GetInt(limit, "len"),
            JsonUtils.GetInt(limit, "max"), JsonUtils.GetInt(limit, "build"));
        var steps = JsonUtils.GetArray(limit, "callStep");
        // Take keeps steps[i] in range when there are more rewards than steps. The server counts
        // its steps from 1, so box 0 reads "step1".
        GiftBoxData = [.. JsonUtils.GetArray(boxes, "rewards").Take(steps.Length).Select((rewards, i) => new RecallFriendsGiftBoxData(i, SuccCallbackNum,
            JsonUtils.ToInt(steps[i]), JsonUtils.GetInt(boxes, "step" + (i + 1).ToString(CultureInfo.InvariantCulture)), PropertyUtils.ParseRewardJson(rewards)))];
        // Has to stay last: the choice needs _recallList and MaxReq, and with MaxReq still 0
        // nobody would be offered.
        Friends = GetRandomRecallFriend();
    }

    /// <summary>How many can be called in a day.</summary>
    public int MaxReq { get; }
    public int SuccCallbackNum { get; }

    /// <summary>Energy for a friend who comes back, and for a call.</summary>
    public int RecallRewardNum { get; }
    public int FriendRewardNum { get; }
    public int Day { get; }
    public int Len { get; }
    public int Max { get; }
    public int Build { get; }
    public List<RecallFriendsGiftBoxData> GiftBoxData { get; }

    /// <summary>Those on offer today.</summary>
    public List<RecallItemData> Friends { get; }

    /// <summary>First those who have not been called in this round, then, on a new day, those of earlier days.</summary>
    public List<RecallItemData> GetRandomRecallFriend()
    {
        var (isToday, today) = RecallRecord.ReadToday();
        if (RecallRecord.IsOutdated)
        {
            RecallRecord.ClearToday();
            // On a new day with fewer friends than the daily number, everybody is offered and the
            // round starts again. The caller gets a copy, so removing from it leaves _recallList
            // whole.
            if (_recallList.Count < MaxReq)
            {
                RecallRecord.ClearTotal();
                return [.. _recallList];
            }
        }
        // Calls made today use up the number: with MaxReq 10 and 4 called, 6 are left. A record of
        // another day reads as empty and takes nothing off.
        int quota = MaxReq - today.Count;
        if (quota <= 0)
            return [];
        var total = RecallRecord.ReadTotal();
        var offered = _recallList.Where(row => !total.Contains(RecallRecord.IdOf(row))).Take(quota).ToList();
        // On a day with calls a short list stays short, since those left out may have been called
        // today.
        if (isToday || offered.Count >= quota)
            return offered;
        // The round has run out. With MaxReq 10 and 5 friends not yet called, the first 5 of the
        // others fill up the offer, and the cleared total lets a new round begin. The order is the
        // server's; nothing is shuffled.
        offered.AddRange(_recallList.Except(offered).Take(quota - offered.Count).ToList());
        RecallRecord.ClearTotal();
        return offered;
    }
}

/// <summary>Whom the player has called, today and in this round.</summary>
public static class RecallRecord
{
    /// <summary>
    /// Part of both keys and read at each use, so accounts on one device keep separate records.
    /// </summary>
    private static string Uid => Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);
    private static string TodayKey => "recall_everyday" + Uid;
    private static string TotalKey => "total_recall" + Uid;
    /// <summary>
    /// The day changes at midnight UTC, not at the player's midnight.
    /// </summary>
    private static string Date => Clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    private static string[] Today => UserPrefs.GetString(TodayKey).Split('|');

    /// <summary>There is a record, of another day.</summary>
    public static bool IsOutdated => Today is [{ Length: > 0 } date, ..] && date != Date;

    public static string IdOf(RecallItemData row) => row.FriendData.Uid.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Without RemoveEmptyEntries an empty text would give one empty id, which would count as a
    /// call and lower the day's number.
    /// </summary>
    private static List<string> Split(string ids) => [.. ids.Split(',', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>
    /// The entry has the form yyyy-MM-dd|12,34. One without the second part, or of another day,
    /// gives false and no ids.
    /// </summary>
    public static (bool IsToday, List<string> Ids) ReadToday() => Today is [var date, var ids, ..] && date == Date ? (true, Split(ids)) : (false, []);
    public static List<string> ReadTotal() => Split(UserPrefs.GetString(TotalKey));
    public static void ClearToday() => UserPrefs.DeleteKey(TodayKey);
    public static void ClearTotal() => UserPrefs.DeleteKey(TotalKey);

    public static void Add(IEnumerable<string> called)
    {
        // With 12 and 34 stored for today, calling 34 and 56 gives 12,34,56. A record of another
        // day is dropped here, while its ids stay in the total.
        string[] today = [.. ReadToday().Ids.Concat(called).Distinct()];
        UserPrefs.SetString(TodayKey, Date + "|" + string.Join(',', today));
        UserPrefs.SetString(TotalKey, string.Join(',', ReadTotal().Concat(today).Distinct()));
        UserPrefs.Save();
    }
}
