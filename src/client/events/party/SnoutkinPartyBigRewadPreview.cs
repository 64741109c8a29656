/*
 * Shows the current page out of all pages and the rewards of the last progress level, read afresh
 * from the party data whenever it is enabled or CreateView is called.
 */
namespace Snoutkin.Client;

/// <summary>What waits at the end of the way, and how many pages of it there are.</summary>
public sealed class SnoutkinPartyBigRewadPreview : Component
{
    [Child("Progress")] private Text _progressText = null!;
    [Child("Prize")] private Template _rewardPrefabGo = null!;
    [Child("Prizes")] private Node _rewardContainer = null!;
    private readonly List<RewardPreviewItem> _rewardPreviewList = [];

    protected override void OnEnable() => CreateView();

    public void CreateView()
    {
        if (SnoutkinPartyMgr.Instance.snoutkinPartyData is not { } party)
            return;
        _progressText.Content = StringUtils.Format("{0}/{1}", party.CurrentPage, party.TotalPage);
        // Without any levels, Fit gets an empty list instead of null.
        _rewardPreviewList.Fit(_rewardPrefabGo, _rewardContainer, party.progressRewardList.LastOrDefault()?.Rewards ?? [], static (item, reward) => item.SetItem(reward));
    }
}
