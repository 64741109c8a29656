namespace Snoutkin.Client;

public sealed class ClanDonateMgr : MonoSingleton<ClanDonateMgr>
{
    /// <summary>None until it is loaded.</summary>
    public object? clanDonateData => null;

    public ClanDonateInfo? GetDonateInfo(int moduleType) => null;
}

public sealed class ClanDonateInfo
{
    public void UpdatePropertyNum(string propertyName, int subKey, int num) { }
}
