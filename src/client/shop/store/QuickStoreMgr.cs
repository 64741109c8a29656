namespace Snoutkin.Client;

public sealed class QuickStoreMgr : MonoSingleton<QuickStoreMgr>
{
    public void OnEnergyNotEnought(long expectValue, List<string>? reportList = null) { }
    public void OnMoneyNotEnought(long expectValue, List<string>? reportList = null) { }
    public void OnPropertyNotEnought(string propertyName, long expectValue, List<string>? reportList = null) { }
}
