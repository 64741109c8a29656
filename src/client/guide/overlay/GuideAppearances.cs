/*
 * Plays three entrances of the guide as coroutines: the clouds over the island, the build button
 * and the wheel. Each routine switches its own node on, starts a clip and ends when its scene is
 * done. Only the build button hides itself at the end; the clouds and the wheel keep their node on
 * until Hide is called.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Clouds part over the player's first island.</summary>
public sealed class GuideCloudView : Component
{
    [Child("Clouds")] private ClipPlayer _cloudSpine = null!;
    [Child("Clouds")] private Group _render = null!;

    public IEnumerator PlayIslandAppearAnimation()
    {
        Node.SetActive(true);
        var clouds = _cloudSpine.Node;
        // The end of an earlier run switched this node off, so a second run has to switch it on
        // again.
        clouds.SetActive(true);
        (_render.Alpha, clouds.Scale) = (0, .9f);
        Tween.Sequence(_render.FadeTo(.6f, .24f), clouds.ScaleTo(1.04f, .24f), _render.FadeTo(1, .03f));
        _cloudSpine.OnComplete = _ => clouds.SetActive(false);
        _cloudSpine.Play("animation");
        // The routine lasts as long as the island takes to appear; neither the clip nor the fade
        // is waited for.
        yield return IslandMgr.Instance.GuideIslandAppear();
    }

    public void Hide() => Node.SetActive(false);
}

/// <summary>The build button pops in over its real place.</summary>
public sealed class GuideBuildButton : Component
{
    [Child("Button")] private ClipPlayer _buildButtonSpine = null!;

    public IEnumerator ShowBuildButton()
    {
        if (!GuideMgr.Instance.IsTargetAlive(GuideTargetID.BuildButton))
        {
            Hide();
            yield break;
        }
        Node.SetActive(true);
        // The place is read once: the button does not follow a target that moves during the clip.
        Node.Position = GuideMgr.Instance.GetTarget(GuideTargetID.BuildButton)!.transform.Position;
        bool isOver = false;
        _buildButtonSpine.OnComplete = _ => isOver = true;
        _buildButtonSpine.Play("anniu");
        yield return Wait.Until(() => isOver);
        Hide();
    }

    public void Hide() => Node.SetActive(false);
}

/// <summary>The wheel comes out of a flash; then the real one stands in its place.</summary>
public sealed class GuideWheel : Component
{
    /// <summary>
    /// Counted from the start of the clip, and the moment the real wheel returns, even if the clip
    /// still runs.
    /// </summary>
    private const float ShowSeconds = 2.5f;

    [Child("Wheel")] private ClipPlayer _wheelSpine = null!;

    public IEnumerator ShowWheelAppear()
    {
        bool isOver = false;
        var wheel = WheelMgr.Instance;
        wheel.SetWheelOpacity(0);
        wheel.WheelView?.Node.SetActive(false);
        // The real wheel is invisible from here on, so the finally block brings it back even when
        // the routine is disposed halfway.
        try
        {
            Node.SetActive(true);
            _wheelSpine.OnComplete = _ => isOver = true;
            _wheelSpine.Play("wheel");
            yield return Yielders.GetWaitForSeconds(ShowSeconds);
        }
        finally
        {
            // The wheel may have been destroyed during the wait.
            if (wheel.IsAlive())
            {
                wheel.SetWheelOpacity(1);
                wheel.WheelView?.Node.SetActive(true);
                NoviceGuide.RefreshWheel();
            }
        }
        yield return Wait.Until(() => isOver);
    }

    public void Hide() => Node.SetActive(false);
}
