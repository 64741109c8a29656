using System.Collections;

namespace Snoutkin.Client;

public sealed class MagicTreeMgr : MonoSingleton<MagicTreeMgr>
{
    public IEnumerator EnterMagicTree()
    {
        yield break;
    }
}
