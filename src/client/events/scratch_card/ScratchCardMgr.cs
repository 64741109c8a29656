using System.Collections;

namespace Snoutkin.Client;

public sealed class ScratchCardMgr : MonoSingleton<ScratchCardMgr>
{
    public IEnumerator CheckStartGuide()
    {
        yield break;
    }

    public IEnumerator OpenWin()
    {
        ComingTip.Show();
        yield break;
    }
}
