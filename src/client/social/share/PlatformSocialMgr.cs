namespace Snoutkin.Client;

public sealed class PlatformSocialMgr : MonoSingleton<PlatformSocialMgr>
{
    public void Share(ShareParam param) => param.Callback?.Invoke(false);
}
