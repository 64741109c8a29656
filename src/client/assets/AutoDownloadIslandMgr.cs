namespace Snoutkin.Client;

public sealed class AutoDownloadIslandMgr : MonoSingleton<AutoDownloadIslandMgr>
{
    public void PreDownloadIslandBundle() { }
}
