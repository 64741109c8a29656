/*
 * Moves the play button off the screen and back, by tween or at once, and calls the given callback
 * when it has got there. PlayInViewAnimat returns it to the origin that InitView records, so the
 * view must have been built before.
 */
using System.Collections;

namespace Snoutkin.Client;

// How the button leaves the screen and comes back.
public sealed partial class UIPlayButton
{
    private const float OutDistance = 300, OutScale = 1.5f;

    public IEnumerator PlayOutViewAnimat(Action? callback)
    {
        yield return Tween.Together(Node.MoveYTo(_originY - OutDistance, 1.2f), Node.ScaleTo(OutScale, 1.2f));
        Leave(callback);
    }

    public void PlayOutViewAnimatImmediately(Action? callback)
    {
        (Node.AnchoredPosition, Node.Scale) = ((_originX, _originY - OutDistance), OutScale);
        Leave(callback);
    }

    /// <summary>
    /// Hides the node before the callback runs, so the callback already finds the button inactive.
    /// </summary>
    private void Leave(Action? callback)
    {
        Node.SetActive(false);
        callback?.Invoke();
    }

    public IEnumerator PlayMoveDownOutView(Action? callback)
    {
        // Counts from the present place rather than the origin, and leaves the node active.
        yield return Node.MoveYTo(Node.AnchoredPosition.Y - Global.CanvasSize.Y, 0.75f, Ease.InSine);
        callback?.Invoke();
    }

    public IEnumerator PlayInViewAnimat(Action? callback)
    {
        Node.Scale = OutScale;
        Node.SetActive(true);
        yield return Tween.Together(Node.MoveTo((_originX, _originY), 0.6f), Node.ScaleTo(1, 0.6f, Ease.OutCubic));
        callback?.Invoke();
    }

    public IEnumerator OnMenuOpen(float time)
    {
        yield return Node.MoveXTo(Global.CanvasSize.X / 2, time);
    }

    public IEnumerator OnMenuClose(float time)
    {
        yield return Node.MoveXTo(_originX, time);
    }
}
