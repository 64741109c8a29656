namespace Snoutkin.Engine;

/// <summary>Motions of nodes. Places are in the parent's units unless the name says otherwise.</summary>
public static class NodeTweens
{
    /// <summary>Moves the place relative to the anchors.</summary>
    public static Tween MoveTo(this Node n, Vec2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, to, seconds, () => n.AnchoredPosition, v => n.AnchoredPosition = v, ease);

    public static Tween MoveXTo(this Node n, float to, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, to, seconds, () => n.AnchoredPosition.X, v => n.AnchoredPosition = (v, n.AnchoredPosition.Y), ease);

    public static Tween MoveYTo(this Node n, float to, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, to, seconds, () => n.AnchoredPosition.Y, v => n.AnchoredPosition = (n.AnchoredPosition.X, v), ease);

    public static Tween MoveBy(this Node n, Vec2 change, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.By(n, change, seconds, () => n.AnchoredPosition, v => n.AnchoredPosition = v, ease);

    public static Tween LocalMoveTo(this Node n, Vec2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, to, seconds, () => n.LocalPosition, v => n.LocalPosition = v, ease);

    public static Tween WorldMoveTo(this Node n, Vec2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, to, seconds, () => n.Position, v => n.Position = v, ease);

    public static Tween ScaleTo(this Node n, Vec2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, to, seconds, () => n.Scale, v => n.Scale = v, ease);

    public static Tween SizeTo(this Node n, Vec2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, to, seconds, () => n.SizeDelta, v => n.SizeDelta = v, ease);

    /// <summary>Turns to an angle along the shorter way.</summary>
    public static Tween RotateTo(this Node n, float degrees, float seconds, Ease ease = Ease.OutQuad) =>
        new ValueTween<float>(n, seconds, () => n.Rotation, v => n.Rotation = v,
            start => start + Angles.Shortest(start, degrees), static (a, b, t) => a + (b - a) * t).WithEase(ease);

    /// <summary>Turns by an angle, over full turns if it is that large.</summary>
    public static Tween RotateBy(this Node n, float degrees, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.By(n, degrees, seconds, () => n.Rotation, v => n.Rotation = v, ease);

    /// <summary>Turns about the upright axis, as a card.</summary>
    public static Tween TurnTo(this Node n, float degrees, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(n, degrees, seconds, () => n.TurnY, v => n.TurnY = v, ease);

    /// <summary>Moves in jumps of the given height; the ease shapes the way, not the height.</summary>
    public static Tween JumpTo(this Node n, Vec2 to, float height, int jumps, float seconds, Ease ease = Ease.OutQuad)
    {
        Vec2 from = default;
        return Tween.Value(0, 1, seconds, t =>
        {
            float phase = t * jumps % 1;
            n.AnchoredPosition = Vec2.Lerp(from, to, t) + (0, t >= 1 ? 0 : 4 * height * phase * (1 - phase));
        }, ease, n).OnStart(() => from = n.AnchoredPosition);
    }

    /// <summary>Follows a Bézier curve of two or more points.</summary>
    public static Tween Follow(this Node n, Vec2[] points, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Value(0, 1, seconds, t => n.LocalPosition = Bezier.At(points, t), ease, n);

    /// <summary>Trembles around the present place and comes to rest there.</summary>
    public static Tween Shake(this Node n, float seconds, Vec2 strength, int swings = 10)
    {
        Vec2 from = default;
        return Tween.Value(0, 1, seconds, t =>
        {
            float rest = 1 - t, phase = t * swings * 2 * MathF.PI;
            n.AnchoredPosition = from + new Vec2(MathF.Sin(phase), MathF.Cos(phase * .83f)) * strength * rest * (t > 0 ? 1 : 0);
        }, Ease.Linear, n).OnStart(() => from = n.AnchoredPosition);
    }

    /// <summary>Swings the scale out by an amount and back to where it was, ever weaker.</summary>
    /// <param name="elasticity">How far it swings past the start on the way back: 0 not at all, 1 as far as out.</param>
    public static Tween PunchScale(this Node n, Vec2 amount, float seconds, int swings = 10, float elasticity = 1)
    {
        Vec2 from = default;
        return Tween.Value(0, 1, seconds, t =>
        {
            float wave = MathF.Sin(t * Math.Max(1, swings) * MathF.PI) * (1 - t);
            n.Scale = from + amount * (wave < 0 ? wave * elasticity : wave);
        }, Ease.Linear, n).OnStart(() => from = n.Scale);
    }

    public static Tween FadeTo(this Group g, float alpha, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(g, alpha, seconds, () => g.Alpha, v => g.Alpha = v, ease);
}
