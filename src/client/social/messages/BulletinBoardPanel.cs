using System.Collections;

namespace Snoutkin.Client;

/// <summary>What the makers have to say, at most once a day.</summary>
public sealed class BulletinBoardPanel : UIWin
{
    public static IEnumerator GetConfig()
    {
        yield break;
    }

    public static IEnumerator Show()
    {
        yield break;
    }

    public static IEnumerator Popup()
    {
        ComingTip.Show();
        yield break;
    }
}
