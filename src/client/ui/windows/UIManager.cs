using System.Collections;

namespace Snoutkin.Client;

/// <summary>Opens, finds and closes windows.</summary>
public sealed class UIManager : MonoSingleton<UIManager>
{
    public IEnumerator CreateWin(WinID id)
    {
        yield break;
    }

    public IEnumerator OpenWin(WinID id, Action<object?>? onWinClose = null, object? openParams = null)
    {
        yield break;
    }

    public UIWin? GetWinInstance(WinID id) => null;
}
