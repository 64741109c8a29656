namespace Snoutkin.Client;

/// <summary>Shows what drops beside other things, all together once the player has a moment.</summary>
public sealed class AutoDropRewardMgr : MonoSingleton<AutoDropRewardMgr>
{
    private readonly List<RewardItemData> _rewardList = [];

    public void OnDropReward(RewardItemData item) => _rewardList.Add(item);
}
