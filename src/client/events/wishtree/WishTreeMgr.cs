namespace Snoutkin.Client;

public sealed class WishTreeMgr : MonoSingleton<WishTreeMgr>
{
    public void Show() => ComingTip.Show();
}
