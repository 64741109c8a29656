/*
 * Asks the server for activities, their details and their rewards, and builds the lists by
 * position from the answers. RequestActivityCenterList runs AskForLists, where TakeLists clears
 * and refills the lists before the triggered runs are asked for, and then raises the events and
 * restarts the online check. FillLists depends on its order, because later steps look at lists
 * that earlier ones made. Details and rewards are separate requests, which leave the lists as they
 * are.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server is asked about activities.
public sealed partial class ActivityCenterMgr
{
    /// <summary>
    /// One turn for all activities: a claim for one also waits for a claim for another.
    /// </summary>
    private readonly Turn _rewardClaim = new();

    /// <summary>Every answer builds all lists anew. The events come also after a failure, so that nobody waits.</summary>
    public IEnumerator RequestActivityCenterList(Action? callback) => CoroutineProxy.TakeAnswer(AskForLists(), () =>
    {
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
        EventCenter.Invoke(EventNames.ModuleUnlockEvent);
        EventCenter.Invoke(EventNames.ActivityCenterInitComplete);
        callback?.Invoke();
        StartCheckActivityOnline();
    });

    private IEnumerator AskForLists()
    {
        // The lists come first, because TakeLists clears them all and the triggered runs are then
        // placed into the new ones.
        yield return HTTP.Ask("activity/list", [], TakeLists);
        yield return GetTriggerActivityList();
    }

    /// <summary>What is known goes on when an answer is lost.</summary>
    private void TakeLists(JToken? reply)
    {
        if (reply == null)
        {
            Debug.Log(logTag + " activityCenter list is null!");
            return;
        }
        // Must be taken before the lists are cleared, as it notes the position of each triggered
        // run that still has time left.
        var putBack = KeepTriggerActivities();
        _activityListDict.Clear();
        if (ListDataOf(reply) is { } data)
        {
            FillLists(data);
            IsDataBack = true;
        }
        else
            Debug.Log(logTag + " activityCenter list is null!");
        // Runs after the filling, so that a record from the server wins over a kept one with the
        // same id, and before the sorting, so that kept ones are ordered too.
        putBack();
        SortActivityIcon();
    }

    /// <summary>Newer servers wrap the list of older ones and put their own entries beside it.</summary>
    private JToken? ListDataOf(JToken reply)
    {
        string old = JsonUtils.GetString(reply, "oldData");
        if (old.Length == 0)
            return JsonUtils.GetJson(reply, "data");
        // These entries are placed before those of the old list, so a look-up by id can meet them
        // first. The old answer is a text that holds JSON and has to be parsed itself.
        MergeRefactorActivity(JsonUtils.GetArray(reply, "activity"));
        return JsonUtils.GetJson(JsonUtils.GetJson(JsonUtils.Parse(old), "_d"), "data");
    }

    private void MergeRefactorActivity(IEnumerable<JToken> entries)
    {
        foreach (var entry in entries.Where(IsKnown))
            InsertActivity(JsonUtils.GetInt(entry, "location"), ActivityDataFactory.CreateActivityData(entry));
    }

    private void FillLists(JToken data)
    {
        // The number is used directly as an ActivityPosition here, while InsertActivity translates
        // it; 0 means the activity panel.
        foreach (var entry in JsonUtils.GetArray(data, "activity"))
            InsertPositionData(JsonUtils.GetInt(entry, "location") is not 0 and var place ? (ActivityPosition)place : ActivityPosition.ActivityPanel, entry);
        // Has to follow the activities, since it looks for the collection itself among them.
        CollectPacks();
        if (JsonUtils.GetJson(data, "left") is JArray left)
        {
            InitPositionData(ActivityPosition.TopLeft, left);
            InsertGuardData();
        }
        if (JsonUtils.GetJson(data, "right") is JArray right)
        {
            // The exchange is made in the array before records are built from it; later it would
            // have no effect on them.
            PutUnlockEntry(right, JsonUtils.GetJson(data, "unlock") as JObject);
            InitPositionData(ActivityPosition.TopRight, right);
            AppendTiliBottle();
        }
        if (JsonUtils.GetJson(data, "mission") is JArray mission)
        {
            InitPositionData(ActivityPosition.MissionPanel, mission);
            foreach (var entry in mission.Where(static entry => JsonUtils.GetString(entry, "id") == ActivityName.MissionEntrance))
                MissionCenterMgr.Instance.DailyCheckInData.SetCheckInToday(JsonUtils.GetInt(JsonUtils.GetJson(entry, "state"), "dailyTask", 1) == 0);
        }
        if (JsonUtils.GetJson(data, "family") is JObject family)
            InsertActivity(JsonUtils.GetInt(family, "location") is not 0 and var place ? place : ActivityLocationTypeRight,
                ActivityDataFactory.CreateActivityData(family));
        // Comes last because offers join only lists that already exist.
        InitGiftPackageData(JsonUtils.GetArray(data, "gift"));
    }

    /// <summary>While the collection of packs runs, packs show there and nowhere else.</summary>
    private void CollectPacks()
    {
        var packs = new List<ActivityData>();
        if (GetActivityData(ActivityName.PackCollect) is { IsActive: true })
            foreach (var (_, records) in _activityListDict)
            {
                // Taken in reverse because PackCollectActReset walks backwards: A, B are collected
                // as B, A and go home as A, B. Position is left alone, so each pack still knows
                // its home.
                packs.AddRange(Enumerable.Reverse(records).Where(static record => record.PackCollectPos > 0));
                records.RemoveAll(static record => record.PackCollectPos > 0);
            }
        // Added after the loop, since a list must not grow while it is enumerated. The position
        // gets its list even when there are no packs.
        _activityListDict.Add((ActivityPosition.PackCollect, packs));
    }

    /// <summary>What is unlocked next is told in an object of its own.</summary>
    private static void PutUnlockEntry(JArray right, JObject? unlock)
    {
        // Without the object, or without an entry to take its place, the array stays as it came.
        if (unlock == null || right.FirstOrDefault(static entry => JsonUtils.GetString(entry, "id") == ActivityName.UnlockEntrance) is not { } place)
            return;
        unlock["id"] = ActivityName.UnlockEntrance;
        place.Replace(unlock);
    }

    public IEnumerator RequestActivityCenterDetail(string id, Action<ActivityDetailData?>? callback) =>
        HTTP.Ask("activityCenter/detail", new WebForm { { "id", id } }, reply =>
        {
            ActivityDetailData? detail = null;
            if (JsonUtils.GetJson(reply, "data") is { } data)
            {
                // Writes the run's banner, weight and unique id into the data first, so that the
                // detail built from it has them.
                GetActivityConfigById(id, data);
                detail = new ActivityDetailData(data);
                GetActivityData(id)?.SetDetailData(detail);
            }
            // Called with null when the answer has no data, so the caller can always go on.
            callback?.Invoke(detail);
        });

    public IEnumerator RequestActivityDetail(string id, Action<JToken?>? callback) =>
        HTTP.Ask("action/detail", new WebForm { { "id", id } }, reply => callback?.Invoke(reply));

    /// <summary>One at a time: the server sees each claim after the one before.</summary>
    public IEnumerator RequestActivityReward(string id, int? index, Action<JToken?>? callback)
    {
        var form = new WebForm { { "id", id } };
        if (index != null)
            form.Add("index", index);
        // Passed as a function, so the request is not made here but when Turn calls for it.
        return _rewardClaim.Take(() => HTTP.Ask("action/reward", form, reply => callback?.Invoke(reply)));
    }
}
