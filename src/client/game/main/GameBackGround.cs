using System.Collections;

namespace Snoutkin.Client;

public sealed class GameBackGround : Component
{
    public static GameBackGround? Instance => null;

    public static IEnumerator LoadAssetAndCreate()
    {
        yield break;
    }

    public void ShowHiSpeed(float seconds) { }

    public IEnumerator PlaySwitchWheelToIslandAnimat(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlaySwitchIslandToWheelAnimat(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlaySwitchToMap(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator PlayMapBack(Action? onComplete)
    {
        onComplete?.Invoke();
        yield break;
    }

    public void PlaySwitchWheelToIslandAnimatImmediately(Action? onComplete) => onComplete?.Invoke();
}
