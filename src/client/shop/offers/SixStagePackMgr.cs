using System.Collections;

namespace Snoutkin.Client;

public sealed class SixStagePackMgr : MonoSingleton<SixStagePackMgr>
{
    public IEnumerator RequestInfo(Action<bool>? callback, int isLogin)
    {
        callback?.Invoke(false);
        yield break;
    }
}
