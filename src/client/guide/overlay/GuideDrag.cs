/*
 * Repeats a drag gesture for as long as it is shown. Show resets hand, trail and press mark to the
 * start, builds one round of tweens and, when that ends, calls itself for the next. It begins with
 * Hide, which kills the running round, so two never overlap.
 */
namespace Snoutkin.Client;

/// <summary>A hand that presses, slides to another place and leaves a trail, again and again.</summary>
public sealed class GuideDrag : Component
{
    /// <summary>
    /// The caller's delay applies to the first round only; later ones wait for Pause.
    /// </summary>
    private const float Pause = 1.5f, StartWidth = 12;

    [Child("Press")] private Node fingerDown = null!;
    [Child("Container")] private Node container = null!;
    [Child("Container/Line")] private Image line = null!;
    [Child("Container/Hand")] private Image hand = null!;
    private Tween? _cycle;

    protected override void Awake() => Hide();

    public void Show(Vec2 startAnchorPos, Vec2 endAnchorPos, float delay)
    {
        Hide();
        var way = endAnchorPos - startAnchorPos;
        // The trail grows to 60% of the way: 300 units give a length of 180.
        Vec2 lineStartSize = (StartWidth, line.Node.Height), lineEndSize = (way.Length * .6f, line.Node.Height);
        container.SetActive(true);
        (container.AnchoredPosition, fingerDown.AnchoredPosition) = (startAnchorPos, startAnchorPos);
        // The angle points from the end back to the start: a way straight up, (0, 100), gives -90.
        line.Node.Rotation = MathF.Atan2(-way.Y, -way.X) * 180 / MathF.PI;
        line.Node.SizeDelta = lineStartSize;
        (hand.Alpha, line.Alpha, hand.Node.Scale) = (0, 0, 1.6f);

        var press = Tween.Together(hand.FadeTo(1, .4f), hand.Node.ScaleTo(.8f, .4f).OnStart(() => fingerDown.SetActive(true)));
        // Timed against the slide: the trail grows from .5 s, when the hand sets off, and fades
        // from 1.1 s, when it arrives.
        var trail = Tween.Sequence(
            line.Node.SizeTo(lineEndSize, .3f).After(.5f),
            Tween.Together(line.Node.SizeTo(lineStartSize, .3f).After(.2f), line.FadeTo(0, .2f).After(.3f)));
        var slide = Tween.Sequence(
            container.MoveTo(endAnchorPos, .6f).After(.5f).OnEnd(() => fingerDown.SetActive(false)),
            hand.FadeTo(0, .3f));
        _cycle = Tween.Sequence(press.After(delay), Tween.Together(line.FadeTo(1, .2f).After(.1f), trail, slide))
            .OnEnd(() => Show(startAnchorPos, endAnchorPos, Pause));
    }

    public void Hide()
    {
        // Left alive, the round would call Show at its end and bring the hand back.
        _cycle?.Kill();
        _cycle = null;
        container.SetActive(false);
        fingerDown.SetActive(false);
    }
}
