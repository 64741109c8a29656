namespace Snoutkin.Client;

public sealed class CoinMinerMgr : MonoSingleton<CoinMinerMgr>
{
    public void ModifyPropsNum(string propertyName, int num) { }
    public int GetPropNumById(string pId) => 0;
}
