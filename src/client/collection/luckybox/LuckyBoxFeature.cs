/*
 * Registers the lucky box's manager, its reward window and the way a won box is drawn and shown,
 * with ShowGain as the routine that plays it.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class LuckyBoxFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<LuckyBoxMgr>(79);
        on.Windows("GuardCard", WinID.LuckyBoxRewardPanel);
        on.Reward(PropertyNames.LuckyBox, new RewardKind
        {
            Show = ShowGain, Icon = static (icon, item) => icon.SetLuckyBoxIcon(item), Tips = RewardPreviewDetailTips.Show, Scale = .7f, IsBox = true,
        });
    }

    private static IEnumerator ShowGain(RewardDisplayInfo info)
    {
        yield return RewardMgr.ShowWin(WinID.LuckyBoxRewardPanel, info, info);
        // Holds the caller until the window is closed, so whatever follows in its routine does not
        // run over the opened box.
        yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.LuckyBoxRewardPanel));
    }
}
