using System.Collections;

namespace Snoutkin.Client;

/// <summary>Leads from a finished island to the next one.</summary>
public sealed class OpenNewIslandMgr : MonoSingleton<OpenNewIslandMgr>
{
    public IEnumerator ShowWelcomeTextAnimator()
    {
        yield break;
    }

    public IEnumerator GetIslandRewardHandler()
    {
        IslandMgr.Instance.IsAcrossIsland = false;
        yield break;
    }
}
