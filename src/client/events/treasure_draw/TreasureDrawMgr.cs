/*
 * Answers OpenWin with ComingTip alone and ends without opening a window.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class TreasureDrawMgr : MonoSingleton<TreasureDrawMgr>
{
    public IEnumerator OpenWin()
    {
        ComingTip.Show();
        yield break;
    }
}
