using System.Collections;

namespace Snoutkin.Client;

public sealed class SVIPMgr : MonoSingleton<SVIPMgr>
{
    /// <summary>The frame that comes with the membership.</summary>
    public const int SVIPPicFrameId = 5;

    public void CheckRenewPopup() { }

    public IEnumerator RequestSVIPDailyReward(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }
}
