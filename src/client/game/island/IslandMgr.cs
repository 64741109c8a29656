using System.Collections;

namespace Snoutkin.Client;

public sealed class IslandMgr : MonoSingleton<IslandMgr>
{
    public IEnumerator LoadIslandAssetAndCreate(bool loadAllPart, Action<bool>? callback)
    {
        callback?.Invoke(true);
        yield break;
    }

    public IEnumerator LoadIslandAsset(bool loadAllPart, Action<Node?>? callback)
    {
        callback?.Invoke(Node);
        yield break;
    }

    public void SetBuildMadnessEntranceStatus(bool isShow) { }

    public IEnumerator OnMenuOpen(float time, bool isInIslandView)
    {
        yield break;
    }

    public IEnumerator OnMenuClose(float time, bool isInIslandView)
    {
        yield break;
    }

    public IEnumerator PlayToCenterViewAnimat(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayToOriginViewAnimat(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayWheelToMap(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayIslandToMap(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayMapBackIsland(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayToSteal(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayStealBack(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayToAttack(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayAttackBack(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public void PlayToCenterViewAnimatImmediately(Action? onComplete) => onComplete?.Invoke();
}
