namespace Snoutkin.Client;

public sealed class PassMgr : MonoSingleton<PassMgr>
{
    public void ShowPass() { }
    public void ShowUnlockPass() { }
    public void DoActivePass() { }
}
