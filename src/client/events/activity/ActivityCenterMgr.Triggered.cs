using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Short activities that a reward starts. They end by themselves, and whoever goes by them hears of it.
public sealed partial class ActivityCenterMgr
{
    /// <summary>Records that an item started.</summary>
    public List<ActivityData> triggerActivityList { get; } = [];

    /// <summary>Runs whose end has been noticed.</summary>
    private readonly HashSet<ActivityData> _over = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        StartRoutine(TriggerActivityCheckHandle());
    }

    /// <summary>The server's list of what runs. Without an answer the player keeps what is known.</summary>
    public IEnumerator GetTriggerActivityList() =>
        GameSocket.Take<GamePropertyActivityListRsp>(CMD.GamePropertyActivityListReq, new GamePropertyActivityListReq(),
            reply => TakeTriggerActivities([.. reply.Activity, .. reply.Left, .. reply.Right]));

    private void TakeTriggerActivities(List<ModActActivityCenterDetail> entries)
    {
        var before = triggerActivityList.ToArray();
        triggerActivityList.Clear();
        foreach (var entry in entries)
            Trigger(new JObject
            {
                ["SID"] = entry.SID, ["id"] = entry.Id, ["countdown"] = entry.Countdown, ["location"] = (int)entry.Location, ["redStatus"] = 1, ["weight"] = entry.Weight,
            });
        foreach (var record in before.Where(record => !triggerActivityList.Exists(running => running.ID == record.ID)))
            EventCenter.Invoke(EventNames.ActPropsExpireEvent, record);
    }

    private void Trigger(JObject entry)
    {
        var record = AppendNewActivityData(entry);
        record.IsActPropsTrigger = true;
        EventCenter.Invoke(EventNames.ActPropsTriggerEvent, record);
    }

    private void OnActPropsTriggerHandle(object? activity)
    {
        if (activity is not ActivityData record)
            return;
        triggerActivityList.RemoveAll(running => running.ID == record.ID);
        triggerActivityList.Add(record);
    }

    public IEnumerator TriggerActivityCheckHandle()
    {
        while (true)
        {
            foreach (var record in triggerActivityList.FindAll(static record => record.LeftSecond < 1))
            {
                triggerActivityList.Remove(record);
                EventCenter.Invoke(EventNames.ActPropsExpireEvent, record);
            }
            AskWhatFollows();
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    /// <summary>The next run begins when somebody asks: the end of each run does, once.</summary>
    private void AskWhatFollows()
    {
        var over = AllRecords.Where(static record => record is { IsShowLeftSecond: true, LeftSecond: < 0 }).ToList();
        if (over.Count(_over.Add) == 0)
            return;
        OpenWindows.Instance.ExpectLists();
        Recount.Everything();
    }

    /// <summary>The calendar's run of the same activity takes the place of the one that is over.</summary>
    private void OnActPropsExpireEventHandle(object? activity)
    {
        Debug.Log(logTag + " OnActPropsExpireEventHandle");
        if (activity is not ActivityData record)
            return;
        if (GetActivityData(record.ID) is not { LeftSecond: > 0 } running || running == record)
        {
            RemoveActivityData(record.ID);
            if (GetVaildActivityConfig(record.ID) is { } row)
                AppendNewActivityData(record.ID, row);
        }
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
        EventCenter.Invoke(EventNames.ActPropsChangeEvent, record.ID);
    }

    /// <summary>A new list need not know them: until the server has told of them again they stay where they are.</summary>
    private Action KeepTriggerActivities()
    {
        var running = _activityListDict.SelectMany(static entry => entry.Records.Select(record => (entry.Position, Record: record)))
            .Where(entry => entry.Record.LeftSecond > 0 && triggerActivityList.Contains(entry.Record)).ToList();
        return () =>
        {
            foreach (var (position, record) in running)
                if (GetActivityData(record.ID) == null)
                    ListMadeAt(position).Add(record);
        };
    }
}
