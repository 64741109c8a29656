namespace Snoutkin.Client;

public sealed class CoinMinerMgr : MonoSingleton<CoinMinerMgr>
{
    public int GetPropNumById(string pId) => 0;
}
