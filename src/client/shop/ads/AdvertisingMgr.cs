namespace Snoutkin.Client;

public sealed class AdvertisingMgr : MonoSingleton<AdvertisingMgr>
{
    public void ShowTestUI() { }
}
