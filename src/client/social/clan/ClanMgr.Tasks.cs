/*
 * Loads the clan's tasks, collects their rewards and counts the coins spent towards the spending
 * task. RequestAllClanTask merges the event's rows with the regular ones into SelfTaskData, which
 * the reward, refresh and coin code then change in place. Rewards pass through
 * UpdateActivenessHandler, so the clan's figures move without a new GetClanInfo. The coin counters
 * are kept in UserPrefs for one UTC day and start again after a paid refresh.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What members do for their clan.
public sealed partial class ClanMgr
{
    private const long CoinsOfOneStep = 10000;

    /// <summary>
    /// _lastMoney is the balance at the last change, from which the next spending is worked out.
    /// The other two are the totals that SaveTaskInfo writes.
    /// </summary>
    private long _lastMoney, _costMoney, _stealMoney;
    private bool _isRequestPersonalTaskReward, _getStageTaskReward;

    /// <summary>None until they have been asked for.</summary>
    public ClanTaskData? SelfTaskData { get; private set; }

    /// <summary>The rows of the running event, between their two headings.</summary>
    public List<ClanPersonalTaskItemData> limitTask { get; private set; } = [];

    /// <summary>The set of tables that the last ranking named.</summary>
    public long SID { get; private set; }

    private static string TaskInfoKey => StringUtils.Format("TaskInfo_{0}", Global.UserData.Uid);
    /// <summary>
    /// UTC and the invariant culture give the same text whatever the device's time zone or
    /// calendar, which matters as the text is compared for equality.
    /// </summary>
    private static string Today => Clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>
    /// An event that is unknown to ActivityCenterMgr gives null, which fails the pattern and counts
    /// as not running.
    /// </summary>
    public static bool IsLimitTimeRunning => ActivityCenterMgr.Instance.GetActivityData(ActivityName.ClanLimitTime) is { LeftSecond: > 0 };

    public void GetClanTask(long clanId, Action<ClanTaskData>? callback) => StartRoutine(RequestAllClanTask(clanId, callback));

    private IEnumerator RequestAllClanTask(long clanId, Action<ClanTaskData>? callback)
    {
        List<ClanPersonalTaskItemData> limited = [];
        // Runs beside the request for the regular tasks; when no event is running it is not asked
        // for at all.
        var event_ = IsLimitTimeRunning ? StartRoutine(GetClanLimitTaskList(list => limited = list)) : null;
        ClanTaskData? tasks = null;
        yield return RequestClanTask(clanId, data => tasks = data);
        if (event_ != null)
            yield return Wait.Until(() => event_.IsDone);
        // Headings are added just when there are rows to stand between them. Two event tasks and
        // three regular ones make 7 rows: heading, 2, heading, 3. With no event tasks there are 3
        // rows and no heading.
        if (limited.Count > 0)
            limited = [new(ClanTaskGroupType.LimitLabel), .. limited, new(ClanTaskGroupType.ConventionLabel)];
        // Set before the check below, so the event rows are renewed even when the regular tasks
        // did not come.
        limitTask = limited;
        if (tasks == null)
            yield break;
        // The object is SelfTaskData itself, so the merged list becomes shared state. The filter
        // keeps rows of other groups, such as headings, from being added a second time.
        tasks.personalTaskItems = [.. limited, .. tasks.personalTaskItems.Where(static task => task.groupType == ClanTaskGroupType.Convention)];
        callback?.Invoke(tasks);
    }

    public IEnumerator RequestClanTask(long clanId, Action<ClanTaskData>? callback) =>
        HTTP.Take<Pb.TaskTribeRsp>(Pb.CMD.CMD_TASK_TRIBE_REQ, new Pb.TaskTribeReq { TribeID = clanId }, reply =>
        {
            // One object is kept and parsed into again, so those who hold it see the new tasks.
            SelfTaskData ??= new ClanTaskData();
            SelfTaskData.Parse(reply);
            callback?.Invoke(SelfTaskData);
        });

    public void GetPersonalTaskReward(int groupId, string name, Action? callback)
    {
        if (!_isRequestPersonalTaskReward)
            StartRoutine(RequestPersonalTaskReward(groupId, name, callback));
    }

    private IEnumerator RequestPersonalTaskReward(int groupId, string name, Action? callback)
    {
        _isRequestPersonalTaskReward = true;
        Pb.CommonRewardData? reward = null;
        try
        {
            // A reply without a reward yields an empty one, so null afterwards means that the
            // request did not succeed.
            yield return HTTP.Take<Pb.TaskTribeSingleRewardRsp>(Pb.CMD.CMD_TASK_TRIBE_SINGLE_REWARD_REQ,
                new Pb.TaskTribeSingleRewardReq { groupID = groupId, name = name }, reply => reward = reply.reward ?? new Pb.CommonRewardData());
        }
        finally
        {
            _isRequestPersonalTaskReward = false;
        }
        if (reward == null)
            yield break;
        UpdateActivenessHandler(reward.reward);
        // The stage progress is counted up here by one for each task reward taken, so that it is
        // right before the tasks are next fetched. The event below comes after it for that reason.
        if (SelfTaskData != null)
            SelfTaskData.stageTaskItemData.current++;
        EventCenter.Invoke(EventNames.ClanStageTaskRewardChangeEvent);
        reward.ToDisplay().Display();
        callback?.Invoke();
    }

    /// <returns>Whether it was asked for; not while another stage is being taken.</returns>
    /// <param name="callback">Hears whether the reward came.</param>
    public bool GetStageTaskReward(int stageId, Action<bool>? callback)
    {
        // The caller learns of the refusal from the return value, as the callback is not called in
        // this case.
        if (_getStageTaskReward)
            return false;
        StartRoutine(RequestStageTaskReward(stageId, callback));
        return true;
    }

    private IEnumerator RequestStageTaskReward(int stageId, Action<bool>? callback)
    {
        _getStageTaskReward = true;
        Pb.CommonRewardData? reward = null;
        try
        {
            yield return HTTP.Take<Pb.TaskTribeStageRewardRsp>(Pb.CMD.CMD_TASK_TRIBE_STAGE_REWARD_REQ,
                new Pb.TaskTribeStageRewardReq { stageID = stageId }, reply => reward = reply.reward ?? new Pb.CommonRewardData());
        }
        finally
        {
            _getStageTaskReward = false;
        }
        if (reward != null)
        {
            UpdateActivenessHandler(reward.reward);
            reward.ToDisplay().Display();
        }
        // Called after failure as well, with false, so that a caller which was told true can end
        // its waiting state.
        callback?.Invoke(reward != null);
    }

    /// <summary>Nobody pays for new tasks again while the first ones are on their way.</summary>
    public void DoRefreshTask(Action? callback) => GameStateUtils.ActiveLoadingUntil(RequestRefreshTask(callback));

    private IEnumerator RequestRefreshTask(Action? callback)
    {
        Pb.TaskTribeRefreshRsp? answer = null;
        yield return HTTP.Ask<Pb.TaskTribeRefreshRsp>(Pb.CMD.CMD_TASK_TRIBE_REFRESH_REQ, new Pb.TaskTribeRefreshReq(), (code, reply) =>
        {
            // No reply shows a bad network and a code other than 0 shows the tip about the limit.
            // Both leave answer null, so neither counters nor diamonds are touched.
            if (reply == null)
                NetworkUtils.BadNetwork();
            else if (code != 0)
                Tip("Clan.TaskInfo.Refresh.LimitTimes");
            else
                answer = reply;
        }, isTold: false);
        if (answer == null)
            yield break;
        (_costMoney, _stealMoney) = (0, 0);
        // Saved at once, or the coins spent before the refresh would be loaded again and count
        // towards the new tasks.
        SaveTaskInfo();
        Global.UserData.Diamond.Value = answer.diamond;
        List<ClanPersonalTaskItemData> tasks = [.. answer.personalTask.Select(static item => new ClanPersonalTaskItemData(item))];
        if (SelfTaskData != null)
            (SelfTaskData.refreshData.remainTimes, SelfTaskData.personalTaskItems) = (answer.remainTimes, tasks);
        // Listeners receive the same list object that SelfTaskData now holds, so changes to its
        // rows show in both.
        EventCenter.Invoke(EventNames.ClanRefreshTaskEvent, tasks);
        callback?.Invoke();
    }

    public IEnumerator GetClanLimitTaskList(Action<List<ClanPersonalTaskItemData>> callback) =>
        GameSocket.Ask<GameLimitTaskListRsp>(CMD.GameFamilyLimitTaskListReq, new GameLimitTaskListReq(),
            reply => callback([.. (reply?.TaskList ?? []).Select(static task => new ClanPersonalTaskItemData(task))]));

    public IEnumerator GetClanLimitTaskReward(long taskId, Action<bool>? callback) =>
        GameSocket.Ask<GameLimitTaskAwardRsp>(CMD.GameFamilyLimitTaskAwardReq, new GameLimitTaskAwardReq { TaskId = taskId }, reply =>
        {
            if (reply != null)
            {
                var rewards = new RewardData(reply.Rewards);
                new RewardDisplayInfo(rewards).SetCompleteCallback(() =>
                {
                    // Runs when the display has completed. The score is replaced by the item's
                    // total, not added to, so a repeat would do no harm.
                    if (SelfClanData is { } clan && rewards.GetRewardItemList().Find(static item => item.PropertyName == PropertyNames.ClanLimitTimeScore) is { } score)
                        clan.ClanLimitTimeScore = score.Total;
                }).Display();
            }
            // Does not wait for the display to complete, so ClanLimitTimeScore may still be the
            // old one when the caller hears true.
            callback?.Invoke(reply != null);
        });

    public IEnumerator ReportTaskTribeTrigger(string taskName, int num, Action? callback) =>
        HTTP.Take<Pb.TaskTribeTriggerRsp>(Pb.CMD.CMD_TASK_TRIGGER_REQ, new Pb.TaskTribeTriggerReq { type = taskName, num = num }, _ => callback?.Invoke());

    /// <summary>What the player earns for the clan counts for both at once.</summary>
    public void UpdateActivenessHandler(IEnumerable<Pb.CommonRewardItem> items)
    {
        if (SelfClanData is not { } clan)
            return;
        // Other kinds of reward are passed over. An item of 30 activeness takes a contribution of
        // 100 to 130 and a clan total of 5000 to 5030, and adds 30 to the player's own day and
        // week.
        foreach (var item in items.Where(static item => item.type == PropertyNames.Activeness))
        {
            clan.Contribution += item.num;
            clan.Activeness += item.num;
            if (clan.Self is { } self)
                (self.today, self.week) = (self.today + (int)item.num, self.week + (int)item.num);
        }
    }

    public void SaveTaskInfo()
    {
        UserPrefs.SetString(TaskInfoKey, new JObject { ["dateStr"] = Today, ["costMoney"] = _costMoney, ["stealMoney"] = _stealMoney }.ToString(Newtonsoft.Json.Formatting.None));
        UserPrefs.Save();
    }

    private void LoadTaskInfo()
    {
        var saved = JsonUtils.Parse(UserPrefs.GetString(TaskInfoKey));
        // Totals from another day are not taken over, and the counters stay as they are. The same
        // holds when the date cannot be read.
        if (JsonUtils.GetString(saved, "dateStr") == Today)
            (_costMoney, _stealMoney) = (JsonUtils.GetLong(saved, "costMoney"), JsonUtils.GetLong(saved, "stealMoney"));
    }

    public void OnMoneyChangeHandler(object? _)
    {
        // Positive when the balance fell: from 50000 to 38000 gives 12000 spent. After a gain it
        // is negative, and just _lastMoney moves on.
        long money = Global.UserData.Money.Value, spent = _lastMoney - money;
        _lastMoney = money;
        if (spent <= 0)
            return;
        // Counted and saved before the clan is looked at, so coins spent without a clan or before
        // the tasks are loaded still count later.
        _costMoney += spent;
        SaveTaskInfo();
        // Nothing is reported without a clan, without loaded tasks or once the task is full.
        if (Global.UserData.FamilyId == 0 || SelfTaskData?.personalTaskItems.Find(static task => task.name == ClanTaskName.Money_Cost && task.realTimes < task.times) is not { } task)
            return;
        // Whole steps count, up to the task's goal. With a goal of 5, 25000 coins give 2 and 70000
        // give 5, not 7. The report below sends this running count, not the steps gained since the
        // last one.
        task.realTimes = (int)Math.Min(_costMoney / CoinsOfOneStep, task.times);
        StartRoutine(ReportTaskTribeTrigger(ClanTaskName.Money_Cost, task.realTimes, null));
    }

    /// <summary>How much each kind of thing scores in the running event.</summary>
    public List<SnoutkinFamilyEventScoreConfig> GetFamilyEventScoreList() =>
        IsLimitTimeRunning ? [.. FamilyEventScoreConfigAry?.Ary.Where(row => row.SID == SID) ?? []] : [];
}
