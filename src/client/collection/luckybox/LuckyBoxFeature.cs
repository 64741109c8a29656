using System.Collections;

namespace Snoutkin.Client;

public sealed class LuckyBoxFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<LuckyBoxMgr>(79);
        on.Windows("GuardCard", WinID.LuckyBoxRewardPanel);
        on.Reward(PropertyNames.LuckyBox, ShowGain);
    }

    private static IEnumerator ShowGain(RewardDisplayInfo info)
    {
        yield return RewardMgr.ShowWin(WinID.LuckyBoxRewardPanel, info, info);
        yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.LuckyBoxRewardPanel));
    }
}
