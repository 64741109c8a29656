/*
 * Shows a tip with the number to reach and the prize for it; without a prize it only logs, and the
 * tip stays as it was.
 */
namespace Snoutkin.Client;

/// <summary>Tells what a full star wins.</summary>
public sealed class SnoutkinPartyInfoPanel : Component
{
    [Child] private TapShowItem _tapShowItem = null!;
    [Child("Ground/Text")] private Text _reachText = null!;
    [Child("Ground/Prize")] private RewardPreviewItem _rewardIcon = null!;

    public void Show(long reachNum, RewardItemData? data)
    {
        if (data == null)
        {
            Debug.Log("[SnoutkinPartyInfoPanel] data is null");
            return;
        }
        _reachText.Content = StringUtils.FormatLanguage("SnoutkinParty.LuckyInfo.Rech", reachNum);
        _tapShowItem.Show();
        _rewardIcon.SetItem(data);
    }
}
