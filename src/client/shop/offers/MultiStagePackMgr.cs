namespace Snoutkin.Client;

public sealed class MultiStagePackMgr : MonoSingleton<MultiStagePackMgr>
{
    public void Enter() => ComingTip.Show();
}
