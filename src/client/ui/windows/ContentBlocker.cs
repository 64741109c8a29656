using System.Collections;

namespace Snoutkin.Client;

/// <summary>Takes all taps on the main screen while its content is held off. Points that fly to their event hold nobody.</summary>
public sealed class ContentBlocker : Component, IHitArea
{
    private static int s_flights;

    public bool RaycastTarget => true;

    public bool Contains(Vec2 world) => s_flights == 0;

    /// <summary>Only for shows after which no window opens by itself.</summary>
    public static IEnumerator LeaveTaps(IEnumerator show)
    {
        s_flights++;
        // Swipes are held together with the content.
        GameStateMgr.Instance.SceneFingerSwipEnabled.SetValue(true, GameStateChannel.GameState);
        try
        {
            yield return show;
        }
        finally
        {
            s_flights--;
        }
    }
}
