/*
 * Gives the voyage's windows one way out: Leave, also reached by the back button, covers the
 * screen with clouds, closes the window under them and then parts them.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A window of the voyage: players leave it behind the clouds, however they leave it.</summary>
public abstract class SnoutAdventureWin : UIWin
{
    private const float LongestWait = 3, UntilClouds = .3f;

    private bool _isLeaving;

    protected static SnoutAdventureMgr Adventure => SnoutAdventureMgr.Instance;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _isLeaving = false;
    }

    public override void HandlerForBackButton() => Leave();

    protected void Leave()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        // Runs on the proxy, not on the window, because the clouds must still part after the
        // window has closed.
        CoroutineProxy.Start(LeaveBehindClouds());
    }

    private IEnumerator LeaveBehindClouds()
    {
        bool isCovered = false;
        // Those that are still parting go first.
        for (double end = GameTime.Now + LongestWait; !isCovered && GameTime.Now < end;)
        {
            // CloudShow can end without its callback; the loop then waits a frame and asks again,
            // for up to 3 seconds.
            yield return ScreenTransitionCloud.CloudShow(() => isCovered = true);
            if (!isCovered)
                yield return null;
        }
        CloseWithoutParam();
        // Without cover the window has closed all the same, but there are no clouds of its own to
        // part.
        if (!isCovered)
            yield break;
        yield return Yielders.GetWaitForSeconds(UntilClouds);
        ScreenTransitionCloud.HideCloud();
    }
}
