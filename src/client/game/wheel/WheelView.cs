using System.Collections;

namespace Snoutkin.Client;

public sealed class WheelView : Component
{
    public IEnumerator OnMenuOpen(float time)
    {
        yield break;
    }

    public IEnumerator OnMenuClose(float time)
    {
        yield break;
    }

    public IEnumerator PlayOutViewAnimat(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayInViewAnimat(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayMoveDownOutView(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlaySwitchToSteal(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayStealBack(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlaySwitchToAttack(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayAttackBack(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public void PlayOutViewAnimatImmediately(Action? onComplete) => onComplete?.Invoke();
}
