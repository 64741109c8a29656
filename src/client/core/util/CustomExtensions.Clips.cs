using System.Collections;

namespace Snoutkin.Client;

// A clip with somebody who waits for its end.
public static partial class CustomExtensions
{
    /// <summary>Art that is missing is logged and counts as played: whoever waits goes on.</summary>
    public static void PlayWithCallback(this ClipPlayer? animation, string animationClipName, Action? callback)
    {
        if (!animation.IsAlive())
        {
            Debug.LogError("Animation component is missing!");
            return;
        }
        if (!animation.Has(animationClipName))
            Debug.LogError("Animation clip named " + animationClipName + " not found!");
        animation.Play(animationClipName);
        animation.StartRoutine(WaitForAnimation(animation, animationClipName, callback));
    }

    public static IEnumerator WaitForAnimation(ClipPlayer animation, string animationClipName, Action? callback)
    {
        yield return null;
        yield return Wait.While(() => animation.IsPlaying && animation.State == animationClipName);
        callback?.Invoke();
    }
}
