/*
 * Lists the rewards in the manager's freeRewardList, one item each; the confirm button only closes
 * the window and claims nothing.
 */
namespace Snoutkin.Client;

/// <summary>The tools that a new miner finds at the entrance. They are the player's already.</summary>
public sealed class CoinMinerFreeReward : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Item")] private Template _rewardItemTemplate = null!;
    [Child("Panel/Content/Rewards")] private Node _rewardContainer = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The list is built on every opening, so items from an earlier one must go first or they
        // would appear twice.
        Utils.DestroyAllChildGo(_rewardContainer);
        foreach (var reward in CoinMinerMgr.Instance.Data.freeRewardList)
            _rewardItemTemplate.Create<RewardPreviewItem>(_rewardContainer).SetItem(reward);
    }
}
