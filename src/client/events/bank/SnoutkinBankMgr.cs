namespace Snoutkin.Client;

public sealed class SnoutkinBankMgr : MonoSingleton<SnoutkinBankMgr>
{
    public bool IsScoreFull() => false;
}
