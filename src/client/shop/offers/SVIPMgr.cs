namespace Snoutkin.Client;

public sealed class SVIPMgr : MonoSingleton<SVIPMgr>
{
    public void CheckRenewPopup() { }
}
