/*
 * Moves the wheel's node off the screen and back with tweens. The ways out end in Leave, which
 * runs the callback and hides the group; the ways in show the group and return the node to its
 * resting place. A way back has to undo what its way out has changed: PlayStealBack restores
 * avatar, alpha, place and scale, while PlayWheelBackOrigin also takes back the turn that FlyOff
 * gave. OnMenuOpen and OnMenuClose only shift the wheel, and take no callback.
 */
using System.Collections;

namespace Snoutkin.Client;

// How the wheel leaves the screen and comes back. Each way ends with its callback.
public sealed partial class WheelView
{
    private static readonly Vec2 _wheelOriginPosition = Vec2.Zero;

    /// <summary>
    /// Counted from where the node is now, so it must be read before the move. On a canvas of 1000
    /// by 2000 it lies 1200 to the left and 2400 up.
    /// </summary>
    private Vec2 FarOff => Node.LocalPosition + Global.CanvasSize * (-1.2f, 1.2f);

    private void Show(bool show) => UIManager.ToggleCanvasGroupShow(render, show);

    private void Leave(Action? completeCallback)
    {
        // The callback runs while the group is still switched on; hiding comes after it.
        completeCallback?.Invoke();
        Show(false);
    }

    private Tween FlyOff(float seconds) =>
        Tween.Together(Node.LocalMoveTo(FarOff, seconds), Node.TurnTo(60, seconds), Node.ScaleTo(1.5f, seconds));

    public IEnumerator PlayOutViewAnimat(Action? completeCallback)
    {
        yield return FlyOff(1.2f);
        Leave(completeCallback);
    }

    /// <summary>
    /// Reaches the end state of PlayOutViewAnimat at once, so the same ways back fit.
    /// </summary>
    public void PlayOutViewAnimatImmediately(Action? completeCallback)
    {
        (Node.LocalPosition, Node.TurnY, Node.Scale) = (FarOff, 60, 1.5f);
        Leave(completeCallback);
    }

    public IEnumerator PlayMoveDownOutView(Action? completeCallback)
    {
        yield return Node.LocalMoveTo(Node.LocalPosition - (0, Global.CanvasSize.Y), 0.75f);
        Leave(completeCallback);
    }

    public IEnumerator PlayInViewAnimat(Action? completeCallback)
    {
        yield return PlayWheelBackOrigin(0.8f);
        completeCallback?.Invoke();
    }

    public IEnumerator PlayWheelBackOrigin(float time)
    {
        // Leave has hidden the group, so it must be shown first or the way back would go unseen.
        Show(true);
        yield return Tween.Together(Node.TurnTo(0, time), Node.LocalMoveTo(_wheelOriginPosition, time), Node.ScaleTo(1, time));
    }

    /// <summary>The player dives through the wheel to the islands behind it.</summary>
    public IEnumerator PlaySwitchToSteal(Action? completeCallback)
    {
        // Fade, scale and move run side by side and only the move is awaited. The fade waits 0.7 s
        // and takes 0.3 s, so it ends with the move after 1 s.
        Tween.Sequence(Tween.Wait(0.7f), render.FadeTo(0, 0.3f));
        _wheelCashking.avatarGo?.SetActive(false);
        Node.ScaleTo(3, 1);
        yield return Node.LocalMoveTo((Node.LocalPosition.X, -Global.CanvasSize.Y), 1, Ease.OutSine);
        Leave(completeCallback);
    }

    public IEnumerator PlayStealBack(Action? completeCallback)
    {
        _wheelCashking.avatarGo?.SetActive(true);
        // Starts from nothing whatever the way out left behind. The group is switched on only
        // after the tweens, when the wheel stands still.
        render.Alpha = 0;
        yield return Tween.Together(
            render.FadeTo(1, 0.2f).After(0.4f),
            Node.LocalMoveTo(_wheelOriginPosition, 1).After(0.4f),
            Node.ScaleTo(1, 1).After(0.4f));
        Show(true);
        completeCallback?.Invoke();
    }

    public IEnumerator PlaySwitchToAttack(Action? completeCallback)
    {
        yield return Node.ScaleTo(0.9f, 0.3f, Ease.InSine);
        yield return FlyOff(1);
        Leave(completeCallback);
    }

    public IEnumerator PlayAttackBack(Action? completeCallback)
    {
        yield return PlayWheelBackOrigin(1);
        completeCallback?.Invoke();
    }

    public IEnumerator OnMenuOpen(float time)
    {
        yield return Node.MoveXTo(Global.CanvasSize.X / 2, time);
    }

    public IEnumerator OnMenuClose(float time)
    {
        yield return PlayWheelBackOrigin(time);
    }
}
