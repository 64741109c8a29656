namespace Snoutkin.Client;

/// <summary>Motions that many windows share. Each hands out its tween, to be stopped by it.</summary>
public static class TweenUtils
{
    private const float BubbleDelay = 0.825f;

    public static Tween TweenTo(float time, float startValue, float endValue, Action<float>? onUpdate, Action? onComplete = null,
        float delay = 0, Ease ease = Ease.Linear)
    {
        var tween = Tween.Value(startValue, endValue, time, onUpdate ?? (static _ => { }), ease).After(delay);
        return onComplete == null ? tween : tween.OnEnd(onComplete);
    }

    /// <summary>Three to five points, in the parent's units; with any other number it stays where it is.</summary>
    public static Tween BezierTo(Node trans, Vec2[] ctrlPoints, float time) => Tween.Value(0, 1, time, t =>
    {
        if (ctrlPoints.Length is >= 3 and <= 5)
            trans.LocalPosition = Engine.Bezier.At(ctrlPoints, t);
    }, target: trans);

    /// <summary>Swells and shrinks a button or badge again and again, with a rest between.</summary>
    public static Tween UIBubbleAnimation(Node transform) => Tween.Sequence(
        transform.ScaleTo((0.96f, 1.04f), 0.025f),
        Bounce(transform, 1.12f, 0.96f),
        Bounce(transform, 0.95f, 1.02f),
        Bounce(transform, 1.08f, 0.98f),
        Bounce(transform, 1, 1),
        Bounce(transform, 1.04f, 0.99f),
        Bounce(transform, 1, 1),
        Bounce(transform, 1.02f, 0.99f),
        Bounce(transform, 1, 1),
        Tween.Wait(BubbleDelay)).After(BubbleDelay).Loop();

    private static Tween Bounce(Node transform, float x, float y) => transform.ScaleTo((x, y), 0.1f, Ease.OutBack);
}
