using System.Collections;

namespace Snoutkin.Client;

/// <summary>Clouds that close over one scene and open over the next.</summary>
public static class ScreenTransitionCloud
{
    public static IEnumerator CloudShow(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }
}
