using System.Collections;

namespace Snoutkin.Client;

public sealed class DailyPackageMgr : MonoSingleton<DailyPackageMgr>
{
    public IEnumerator AutoPopup()
    {
        yield break;
    }
}
