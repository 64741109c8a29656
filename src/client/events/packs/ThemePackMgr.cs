/*
 * Reports its tab as offline and answers OpenWin with a tip alone.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ThemePackMgr : MonoSingleton<ThemePackMgr>
{
    public bool IsTabOnline() => false;

    public IEnumerator OpenWin()
    {
        ComingTip.Show();
        yield break;
    }
}
