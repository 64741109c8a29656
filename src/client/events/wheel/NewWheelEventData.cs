/*
 * Keeps the player's total and spreads it over the levels in order. Parse replaces everything with
 * the server's answer, AddCumulateScore adds a gain locally, and TakeScore sets the total to the
 * server's figure; the last two share SetScore. A level ends in two steps, first full and then
 * rewarded. The current level is the first that has not passed both, so a full level stays current
 * until its reward is marked as taken.
 */
namespace Snoutkin.Client;

/// <summary>One level of the wheel-score event.</summary>
public sealed class NewWheelEventInfo(WheelScoreInfo info)
{
    public int Level { get; } = info.Level;
    public long NeedScore { get; } = info.NeedScore;

    /// <summary>Inside this level.</summary>
    public long Score { get; set; } = info.Score;

    /// <summary>Its reward has been taken.</summary>
    public bool HasReward { get; set; } = info.HasReward;
    public List<RewardItemData> Rewards { get; } = new RewardData(info.Rewards).GetRewardItemList();

    public bool IsComplete => Score >= NeedScore;
    public bool IsPaid => IsComplete && HasReward;
}

public sealed record NewWheelEventRankRewardData(int rank, List<RewardItemData> rewards);

public sealed record NewWheelEventScoreIncreaseParams(int score, Tarnwick.Com.Orbelle.Proto.WheelEventType eventType);

/// <summary>How far the player is in the wheel-score event.</summary>
public sealed class NewWheelEventData
{
    private const string LogTag = "[NewWheelEventData]";

    /// <summary>
    /// Parse and TakeScore inform it of each server total, and AddCumulateScore asks it whether a
    /// gain is to be skipped.
    /// </summary>
    private LastWord _told;

    public int RoomID { get; private set; }
    public long Score { get; private set; }

    /// <summary>Level n stands at n - 1.</summary>
    public List<NewWheelEventInfo> LevelsList { get; private set; } = [];

    /// <summary>Which coin slots score instead.</summary>
    public List<WheelExtendGrid> Grids { get; private set; } = [];

    public void Parse(WheelScoreInfoRsp rsp)
    {
        (RoomID, Score) = (rsp.RoomID, rsp.Score);
        _told.Hear();
        // Levels start with the Score that the server gives for each; SetScore only takes over
        // with the next change of the total.
        LevelsList = [.. rsp.List.Select(static level => new NewWheelEventInfo(level))];
        Grids = [.. rsp.Grids.Select(static grid => new WheelExtendGrid { EventType = grid.Type, Indexs = [.. grid.Indexs] })];
    }

    /// <summary>Fills the levels one after another.</summary>
    public void AddCumulateScore(int score, long word = long.MaxValue)
    {
        // A gain whose word is already held changes neither the total nor the levels.
        if (_told.Holds(word))
            return;
        Debug.Log(StringUtils.Format("{0} AddCumulateScore sum:{1}, score:{2}", LogTag, Score, score));
        SetScore(Score + score);
    }

    /// <summary>The server's word.</summary>
    public void TakeScore(long score)
    {
        _told.Hear();
        SetScore(score);
    }

    /// <summary>
    /// With needs of 100, 100 and 100, a total of 250 gives 100, 100 and 50. At exactly 200 the
    /// third level gets 0. Points beyond the last level stay in Score but show in no level.
    /// </summary>
    private void SetScore(long score)
    {
        Score = score;
        long left = Score;
        foreach (var level in LevelsList)
        {
            level.Score = Math.Min(left, level.NeedScore);
            if (left < level.NeedScore)
                return;
            left -= level.NeedScore;
        }
    }

    /// <summary>
    /// Once all levels are paid the last one is returned, so null means that the list is empty.
    /// </summary>
    public NewWheelEventInfo? GetCurrentLevelInfo() => LevelsList.Find(static level => !level.IsPaid) ?? LevelsList.LastOrDefault();

    /// <summary>The place of the first level that is not full.</summary>
    public int GetMaxLevelIdx() => LevelsList.FindIndex(static level => !level.IsComplete) is >= 0 and var open ? open : Math.Max(0, LevelsList.Count - 1);

    /// <summary>
    /// When level 3 is full and waiting for its reward, the result is 2, its own index. While level
    /// 3 is still filling, it is 1, the index of the level before. Level 1 is held at 0.
    /// </summary>
    public int GetCurrentCompleteLevelIdx() => GetCurrentLevelInfo() switch
    {
        null => Score < 1 ? 0 : -1,
        { IsComplete: true, HasReward: false } waiting => Math.Max(0, waiting.Level - 1),
        var level => Math.Max(0, level.Level - 2),
    };

    public int GetCurProgressLevel() => GetCurrentLevelInfo()?.Level ?? 1;

    /// <summary>
    /// Looks only at the last level's flag, and an empty list counts as done.
    /// </summary>
    public bool IsDone() => LevelsList.Count == 0 || LevelsList[^1].HasReward;

    /// <summary>
    /// Only the first unpaid level matters; null, when all are paid, gives false.
    /// </summary>
    public bool IsCanGetReward() => LevelsList.Find(static level => !level.IsPaid) is { IsComplete: true };

    public void SetLevelDone(int idx)
    {
        Debug.Log(StringUtils.Format("{0} SetLevelDone {1}, LevelsList.Count:{2}", LogTag, idx, LevelsList.Count));
        // An index outside the list or a level that is not full is ignored, so no unfinished level
        // gets flagged.
        if (LevelsList.ElementAtOrDefault(idx) is { IsComplete: true } level)
            level.HasReward = true;
    }
}
