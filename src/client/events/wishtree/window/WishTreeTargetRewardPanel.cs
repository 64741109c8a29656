/*
 * Shows the reward of a reached milestone and claims it. A pressed box opens the panel with
 * WishTreeTargetRewardPanelParams, OnOpen keeps them, and Claim uses their type to choose the
 * manager's request.
 */
namespace Snoutkin.Client;

public sealed record WishTreeTargetRewardPanelParams(int id, WishTreeTargetType type, List<RewardItemData> rewardList);

/// <summary>A milestone is reached: here is its reward.</summary>
public sealed class WishTreeTargetRewardPanel : UIWin
{
    [Child("Prizes/Take")] private Button _getRewardBtn = null!;
    [Child("Prizes/Show")] private PrizeShow _rewards = null!;
    private WishTreeTargetRewardPanelParams? _params;

    protected override void OnAwake()
    {
        base.OnAwake();
        _getRewardBtn.OnClick += Claim;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Anything but the expected record becomes null: the panel then shows no prizes, and its
        // button merely closes it.
        _params = openParams as WishTreeTargetRewardPanelParams;
        _rewards.Show(_params?.rewardList ?? []);
    }

    private void Claim()
    {
        if (_params is { type: WishTreeTargetType.Self })
            WishTreeMgr.Instance.RequestGetSelfReward(_params.id);
        else if (_params != null)
            WishTreeMgr.Instance.RequestGetEntireReward(_params.id);
        // Closes without waiting for the server's answer.
        CloseWithoutParam();
    }
}
