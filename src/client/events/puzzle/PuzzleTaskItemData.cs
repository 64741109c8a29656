/*
 * Holds what one row of the task list shows, either a title or a task read from the server's
 * PieceTaskVo. The constructor fills texts, progress, status and a first reward made of random
 * pieces. The full rewards come later and in order: GetTaskLibConfig finds the task's table row,
 * then GetShowRewardList builds the list from it and refreshes the random pieces.
 */
using System.Globalization;

namespace Snoutkin.Client;

public enum PuzzleTaskStatus { Progress = 0, Complete = 1, GotReward = 2 }

/// <summary>A row of the task list: a task that pays pieces, or a title.</summary>
public sealed class PuzzleTaskItemData
{
    /// <summary>
    /// The server's GroupType is cast straight to this, so 1 and 2 have to keep their meaning. The
    /// cast does not check: an unknown number passes through and is no title.
    /// </summary>
    public enum TaskType { None = 0, DailyTask = 1, ActivityTask = 2, DailyTitle = 10001, ActivityTitle = 10002 }

    private (int Min, int Max)? rewardRange;

    /// <summary>
    /// Leaves the type to an object initializer and the rest at its defaults, as a title needs no
    /// task.
    /// </summary>
    public PuzzleTaskItemData() { }

    public PuzzleTaskItemData(PieceTaskVo task)
    {
        taskType = (TaskType)task.GroupType;
        Parse(task);
    }

    public TaskType taskType { get; init; }
    public long taskId { get; private set; }
    public string taskName { get; private set; } = "";
    public string taskDesc { get; private set; } = "";

    /// <summary>Where the task can be done.</summary>
    public long scenes { get; private set; }
    public long progress { get; private set; }
    public long total { get; private set; } = 1;
    public bool isGetReward { get; private set; }
    public RewardItemData? rewardData { get; private set; }
    public PuzzleTaskStatus status { get; set; }
    public List<RewardItemData> showRewardList { get; } = [];
    public SnoutkinTaskLibConfig? taskLibConfig { get; private set; }

    public bool IsTitle => taskType is TaskType.DailyTitle or TaskType.ActivityTitle;

    private void Parse(PieceTaskVo task)
    {
        (taskId, progress, total, isGetReward, scenes) = (task.TaskId, task.Process, task.Num, task.Award, task.JumpScene);
        string id = taskId.ToString(CultureInfo.InvariantCulture);
        string desc = Language.GetText("Puzzle.Task.Desc." + id);
        // Numbers below 1 are dropped and the rest move up: Param 3 and Num 5 give the name 3 and
        // 5, while Param 0 and Num 5 give it 5 alone. The language texts have to count their
        // places accordingly.
        object[] numbers = [.. new[] { task.Param, task.Num }.Where(static number => number >= 1).Cast<object>()];
        taskName = StringUtils.Format(Language.GetText("Puzzle.Task.Name." + id), numbers);
        taskDesc = task.Param >= 1 ? StringUtils.Format(desc, task.Param) : desc;
        rewardRange ??= PuzzleMgr.Instance.GetTaskRewardRange();
        rewardData = RandomPieces();
        // Below the total the status stays Progress, even if the award flag is set. At 5 of 5 the
        // flag decides between Complete and GotReward.
        if (progress >= total)
            status = isGetReward ? PuzzleTaskStatus.GotReward : PuzzleTaskStatus.Complete;
    }

    private RewardItemData RandomPieces()
    {
        var (min, max) = rewardRange ?? default;
        return new RewardItemData(PropertyNames.PuzzlePieceRandom, min, max);
    }

    /// <summary>
    /// Call this before the two methods below; without the row they still work but know only the
    /// bare random reward.
    /// </summary>
    public void GetTaskLibConfig() => taskLibConfig = PuzzleMgr.Instance.GetPuzzleTaskInfo(PuzzleMgr.Instance.puzzleData?.difficulty ?? 0, taskId);

    public void GetShowRewardList()
    {
        showRewardList.Clear();
        showRewardList.AddRange(taskLibConfig?.Rewards.Select(static reward => new RewardItemData(reward)) ?? []);
        // Runs before the random pieces join the list, so that their range is not converted.
        showRewardList.ForEach(static reward => reward.ConversionCoefficient());
        // Sets rewardData before any of its early returns, which is why the next line can rely on
        // it.
        GetRewardData();
        showRewardList.Add(rewardData!);
    }

    /// <summary>The surprise knows which pieces it can hold.</summary>
    public void GetRewardData()
    {
        // Starts from a new object, because the possible pieces are appended below and would pile
        // up with each call.
        rewardData = RandomPieces();
        var puzzle = PuzzleMgr.Instance;
        if (taskLibConfig == null || puzzle.Record is not { } record)
            return;
        rewardData.InnerRewardList.AddRange(puzzle.GetPuzzleTaskRewardPiece(record.SID, puzzle.puzzleData?.difficulty ?? 0, taskLibConfig.GroupId)
            .Select(static piece => new RewardItemData(PropertyNames.PuzzlePiece, 1, 1, piece)));
    }
}
