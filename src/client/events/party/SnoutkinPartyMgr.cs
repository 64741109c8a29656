using System.Collections;

namespace Snoutkin.Client;

public sealed class SnoutkinPartyMgr : MonoSingleton<SnoutkinPartyMgr>
{
    public IEnumerator GetActivityInfo(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }
}
