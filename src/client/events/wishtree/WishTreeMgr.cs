namespace Snoutkin.Client;

public sealed class WishTreeMgr : MonoSingleton<WishTreeMgr>
{
    /// <summary>What all players together get for their wishes, stage by stage.</summary>
    public List<WishTimesRewardBase> entrieProgressInfoList { get; } = [];

    public void Show() => ComingTip.Show();
}

/// <summary>A stage of the wishes.</summary>
public sealed class WishTimesRewardBase
{
    public int ID;
    public List<RewardItemData> Rewards = [];
}
