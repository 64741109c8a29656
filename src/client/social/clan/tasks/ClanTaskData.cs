/*
 * Turns the server's reply about clan tasks into the objects that the task windows read and
 * change. Parse builds the price of new tasks, the stages of the bar and the rows of the list.
 * Rows of three kinds share one class, and its three constructors decide which properties are
 * filled. Some properties can be set, so that a reward just taken or a newer count shows without
 * another reply.
 */
namespace Snoutkin.Client;

/// <summary>The kind of a row in the list of tasks.</summary>
public enum ClanTaskGroupType { None = 0, Convention = 1, LimitTime = 2, ConventionLabel = 3, LimitLabel = 4 }

/// <summary>Tasks that the client counts itself; the server counts all others.</summary>
public static class ClanTaskName
{
    public const string Money_Cost = "money_cost";
}

/// <summary>The player's tasks for the clan.</summary>
public sealed class ClanTaskData
{
    /// <summary>
    /// Built from null, the parts hold zeros and empty lists, so they can be read before Parse has
    /// run.
    /// </summary>
    public ClanTaskRefreshItemData refreshData { get; private set; } = new(null);
    public ClanStageTaskItemData stageTaskItemData { get; private set; } = new(null);
    public List<ClanPersonalTaskItemData> personalTaskItems { get; set; } = [];

    /// <summary>
    /// Replaces the parts instead of changing them: whoever kept an older row or stage no longer
    /// holds the one in the list.
    /// </summary>
    public void Parse(Pb.TaskTribeRsp reply)
    {
        refreshData = new ClanTaskRefreshItemData(reply.refresh);
        stageTaskItemData = new ClanStageTaskItemData(reply.stageTask);
        // OrderBy is stable, so tasks of one group stay in the order in which the server sent
        // them.
        personalTaskItems = [.. reply.personalTask.Select(static item => new ClanPersonalTaskItemData(item)).OrderBy(static task => task.groupId)];
    }
}

/// <summary>New tasks for diamonds.</summary>
public sealed class ClanTaskRefreshItemData(Pb.TaskTribeRefreshItem? item)
{
    public long diamond { get; } = item?.diamond ?? 0;
    public int remainTimes { get; set; } = item?.remainTimes ?? 0;
    public int limitNum { get; } = item?.limitNum ?? 0;
}

/// <summary>The bar that grows with every reward taken.</summary>
public sealed class ClanStageTaskItemData(Pb.TaskTribeStageItem? item)
{
    /// <summary>
    /// The order matters: the view matches chests and texts to stages by their place in this list.
    /// </summary>
    public List<ClanStageTaskRewardItemData> stageItems { get; } =
        [.. (item?.stages ?? []).Select(static stage => new ClanStageTaskRewardItemData(stage)).OrderBy(static stage => stage.stage)];

    public long current { get; set; } = item?.current ?? 0;
}

public sealed class ClanStageTaskRewardItemData(Pb.TaskTribeStageRewardItem item)
{
    public int stage { get; } = item.stage;
    public RewardItemData? reward { get; } = item.reward?.ToItem();
    public int condition { get; } = item.condition;

    /// <summary>1 when it was taken.</summary>
    public int received { get; set; } = item.received;
}

/// <summary>A row of the list: a task, or the heading of a group.</summary>
public sealed class ClanPersonalTaskItemData
{
    /// <summary>
    /// A heading carries nothing but its kind; the numbers stay 0 and the name empty.
    /// </summary>
    public ClanPersonalTaskItemData(ClanTaskGroupType heading) => groupType = heading;

    public ClanPersonalTaskItemData(Pb.TaskTribePersonalItem item)
    {
        groupType = ClanTaskGroupType.Convention;
        (times, realTimes, name, groupId) = (item.times, item.realTimes, item.name, item.groupID);
        (reward, scenes, condition, received) = (item.reward?.ToItem(), item.scenes, item.condition, item.received);
    }

    /// <summary>
    /// The event's tasks fill rewardData, taskId and taskIcon, while reward and condition stay null
    /// and groupId stays 0.
    /// </summary>
    public ClanPersonalTaskItemData(FamilyLimitTask task)
    {
        // The unchecked casts let a number too large for an int wrap instead of throwing.
        groupType = ClanTaskGroupType.LimitTime;
        (times, realTimes, name) = (unchecked((int)task.Num), unchecked((int)task.Process), task.Name);
        (scenes, received, taskId, taskIcon) = (unchecked((int)task.Scenes), task.Award, task.TaskId, task.TaskIcon);
        (rewardData, Param) = (new RewardData(task.Rewards), task.Param);
    }

    public int times { get; }
    public int realTimes { get; set; }
    public string name { get; } = "";
    public RewardItemData? reward { get; }

    /// <summary>Where the go button leads.</summary>
    public int scenes { get; }
    public string? condition { get; }
    public bool received { get; set; }
    public int groupId { get; }
    public long taskId { get; }
    public long taskIcon { get; }
    public RewardData? rewardData { get; }
    public long Param { get; }
    public ClanTaskGroupType groupType { get; }
    /// <summary>
    /// With times 3, a count of 3 or more gives true until received is set. A heading has 0 of 0
    /// and gives true as well, so look at groupType first.
    /// </summary>
    public bool CanReceive => realTimes >= times && !received;
}
