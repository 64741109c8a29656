namespace Snoutkin.Client;

// What the levels give. Levels are counted from 0 here, as they lie in the list.
public sealed partial class PassRuntimeData
{
    private IEnumerable<PassLevelData> Range(long start, long end) => LevelData.Skip((int)start).Take((int)Math.Max(0, end - start));

    private static RewardData Sum(IEnumerable<RewardDisplayInfo> rewards)
    {
        var sum = new RewardData();
        foreach (var reward in rewards)
            sum.Merge(reward.RewardData!, isClone: true);
        return sum;
    }

    /// <param name="checkIsGot">Only what has not been taken yet.</param>
    public RewardData GetAllRewardByLevel(long endLevel, long startLevel, bool checkIsGot, bool includeFree) => Sum(Range(startLevel, endLevel).SelectMany(level =>
    {
        List<RewardDisplayInfo> rewards = [];
        if (!checkIsGot || !level.GotPassReward)
            rewards.Add(level.PassRewardData);
        if (includeFree && (!checkIsGot || !level.GotFreeReward))
            rewards.Add(level.FreeRewardData);
        return rewards;
    }));

    /// <param name="checkIsGot">Only what the player can take now.</param>
    public int GetRewardCount(long endLevel, long startLevel, bool checkIsGot, bool includeFree) => Range(startLevel, endLevel).Sum(level => checkIsGot
        ? (includeFree && !level.GotFreeReward ? 1 : 0) + (PassUnlock && !level.GotPassReward ? 1 : 0)
        : includeFree ? 2 : 1);

    /// <param name="endLevel">Included.</param>
    /// <param name="checkIsGot">Also what has been taken: the name says the opposite.</param>
    public RewardData GetRangeOfPassRewards(int endLevel, int startLevel, bool checkIsGot) =>
        Sum(Range(startLevel, Math.Max(endLevel, 0) + 1).Where(level => checkIsGot || !level.GotPassReward).Select(static level => level.PassRewardData));

    /// <inheritdoc cref="GetRangeOfPassRewards"/>
    public RewardData GetRangeOfFreeRewards(int endLevel, int startLevel, bool checkIsGot) =>
        Sum(Range(startLevel, Math.Max(endLevel, 0) + 1).Where(level => checkIsGot || !level.GotFreeReward).Select(static level => level.FreeRewardData));

    private bool IsWaiting(PassLevelData level) => !level.GotFreeReward || (PassUnlock && !level.GotPassReward);

    public bool HaveRewardToCliam() => LevelData.Take(ReachedLevels).Any(IsWaiting);

    /// <summary>The first level, counted from 1, that has something to take; else the one reached last.</summary>
    public int GetMinRewardLevel()
    {
        int found = LevelData.FindIndex(0, (int)Math.Min(CurrentLevel, MaxLevel), IsWaiting);
        return found >= 0 ? found + 1 : (int)Math.Max(1, CurrentLevel);
    }

    public void ClaimAllRewards()
    {
        foreach (var level in LevelData.Take((int)CurrentLevel))
            (level.GotFreeReward, level.GotPassReward) = (true, true);
    }
}
