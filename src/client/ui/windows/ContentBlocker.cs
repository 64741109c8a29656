using System.Collections;

namespace Snoutkin.Client;

/// <summary>Takes all taps on the main screen while its content is held off. Points that fly to their event leave SPIN and the bet alone.</summary>
public sealed class ContentBlocker : Component, IHitArea
{
    private static int s_flights;

    public bool RaycastTarget => true;

    public bool Contains(Vec2 world) => s_flights == 0 || WheelMgr.Instance is not { UiPlayButton: { } spin } || !spin.IsAt(world);

    /// <summary>Only for shows after which no window opens by itself.</summary>
    public static IEnumerator LeaveSpin(IEnumerator show)
    {
        s_flights++;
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
