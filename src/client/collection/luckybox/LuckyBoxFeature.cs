namespace Snoutkin.Client;

public sealed class LuckyBoxFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<LuckyBoxMgr>(79);
        on.Windows("GuardCard", WinID.LuckyBoxRewardPanel);
    }
}
