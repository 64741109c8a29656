using System.Collections;

namespace Snoutkin.Client;

/// <summary>Clips with somebody who waits for their length.</summary>
public static class AnimationExtensions
{
    /// <summary>Plays from the beginning and calls back when the clip's time has passed. A logout drops the call.</summary>
    public static void PlayAniWithCallBack(this ClipPlayer? ani, string aniName, Action? callBack = null)
    {
        if (!ani.IsAlive())
            return;
        ani.Play(aniName);
        if (callBack != null)
            CoroutineProxy.Start(CallAfter(GetClipLength(ani, aniName), callBack));
    }

    private static IEnumerator CallAfter(float seconds, Action callBack)
    {
        yield return Yielders.GetWaitForSeconds(seconds);
        callBack();
    }

    public static IEnumerator PlayWaitDone(this ClipPlayer ani, string aniName)
    {
        ani.Play(aniName);
        yield return Yielders.GetWaitForSeconds(GetClipLength(ani, aniName));
    }

    /// <summary>The length of the first clip whose name contains the text; 0 when none does.</summary>
    public static float GetClipLength(ClipPlayer? animator, string clipName) =>
        animator?.Data?.All.FirstOrDefault(clip => clip.Name.Contains(clipName, StringComparison.Ordinal))?.Seconds ?? 0;
}
