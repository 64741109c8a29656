using System.Collections;

namespace Snoutkin.Client;

public sealed class SkinUIMgr : MonoSingleton<SkinUIMgr>
{
    public IEnumerator DownloadSkinUIBundle(string skinKey)
    {
        yield break;
    }

    public IEnumerator DownloadSkinUIImage(string skinKey)
    {
        yield break;
    }
}
