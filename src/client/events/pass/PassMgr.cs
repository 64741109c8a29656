namespace Snoutkin.Client;

public sealed class PassMgr : MonoSingleton<PassMgr>
{
    public void ShowPass() => ComingTip.Show();
    public void ShowUnlockPass() { }
    public void DoActivePass() { }
}
