/*
 * Makes the seasons known to the client through one Register call: their managers, their windows,
 * the activity with its entry in the activity centre, and how a season box is shown, drawn and
 * explained as a reward.
 */
namespace Snoutkin.Client;

public sealed class SeasonFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<SeasonCardMgr>(77);
        on.Manager<SeasonBoxMgr>(78);
        on.Windows("GuardCard", WinID.SeasonCardGroupPanel, WinID.SeasonCardLeaderboard, WinID.SeasonCardRankPanel, WinID.SeasonCardStartPopup,
            WinID.SeasonCardEndPopup, WinID.UISeasonCardPanel, WinID.UISeasonCardBoxAnimation);
        on.Event(ActivityName.SeasonCard, ActivityData.Create<SeasonCardEntranceData>,
            center: new(JumpType.Guard, "Assets/ActivityCenter/ActivityCenter_SeasonCard", true, "SeasonCard.MainPanel.Rule"),
            windows: [WinID.SeasonCardRankPanel, WinID.SeasonCardGroupPanel, WinID.SeasonCardStartPopup]);
        // Show counts on RewardData being filled in before it is called; nothing here checks it.
        on.Reward(PropertyNames.SeasonBox, new RewardKind
        {
            Show = static info => RewardMgr.ShowWin(WinID.UISeasonCardBoxAnimation, info.RewardData!, info),
            Icon = static (icon, item) => icon.SetSeasonBoxIcon(item.SubKey), Tips = PreviewDetailTips_SeasonBox.Show, IsBox = true,
        });
    }
}
