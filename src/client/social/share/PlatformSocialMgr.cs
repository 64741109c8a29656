namespace Snoutkin.Client;

public sealed class PlatformSocialMgr : MonoSingleton<PlatformSocialMgr>
{
    /// <summary>Without a platform to share on, the player hears so.</summary>
    public void Share(ShareParam param)
    {
        ComingTip.Show();
        param.Callback?.Invoke(false);
    }
}
