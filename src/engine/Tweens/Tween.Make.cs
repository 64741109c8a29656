namespace Snoutkin.Engine;

// The tweens that need no object of the scene.
public abstract partial class Tween
{
    private static readonly Func<float, float, float, float> MixFloat = static (a, b, t) => a + (b - a) * t;
    private static readonly Func<Vec2, Vec2, float, Vec2> MixVec2 = Vec2.Lerp;
    private static readonly Func<Color, Color, float, Color> MixColor = Color.Lerp;

    /// <summary>One after the other. As a whole it runs evenly; each part keeps its own ease.</summary>
    public static Tween Sequence(params IEnumerable<Tween> parts) => new GroupTween(parts, isSequence: true);

    public static Tween Together(params IEnumerable<Tween> parts) => new GroupTween(parts, isSequence: false);

    public static Tween Wait(float seconds) => Value(0, 1, seconds, static _ => { });

    /// <summary>A call at its place in a sequence.</summary>
    public static Tween Call(Action action) => Wait(0).OnEnd(action);

    public static Tween Value(float from, float to, float seconds, Action<float> set, Ease ease = Ease.OutQuad, object? target = null) =>
        new ValueTween<float>(target, seconds, () => from, set, _ => to, MixFloat).WithEase(ease);

    /// <summary>For amounts: every step is a whole number, the last one exact.</summary>
    public static Tween Amount(long from, long to, float seconds, Action<long> set, Ease ease = Ease.OutQuad, object? target = null) =>
        new ValueTween<long>(target, seconds, () => from, set, _ => to,
            static (a, b, t) => t >= 1 ? b : a + (long)Math.Round((double)(b - a) * t)).WithEase(ease);

    public static Tween Of(object target, float to, float seconds, Func<float> get, Action<float> set, Ease ease = Ease.OutQuad) =>
        new ValueTween<float>(target, seconds, get, set, _ => to, MixFloat).WithEase(ease);

    public static Tween Of(object target, Vec2 to, float seconds, Func<Vec2> get, Action<Vec2> set, Ease ease = Ease.OutQuad) =>
        new ValueTween<Vec2>(target, seconds, get, set, _ => to, MixVec2).WithEase(ease);

    public static Tween Of(object target, Color to, float seconds, Func<Color> get, Action<Color> set, Ease ease = Ease.OutQuad) =>
        new ValueTween<Color>(target, seconds, get, set, _ => to, MixColor).WithEase(ease);

    /// <summary>By an amount instead of to a goal.</summary>
    public static Tween By(object target, Vec2 change, float seconds, Func<Vec2> get, Action<Vec2> set, Ease ease = Ease.OutQuad) =>
        new ValueTween<Vec2>(target, seconds, get, set, start => start + change, MixVec2).WithEase(ease);

    public static Tween By(object target, float change, float seconds, Func<float> get, Action<float> set, Ease ease = Ease.OutQuad) =>
        new ValueTween<float>(target, seconds, get, set, start => start + change, MixFloat).WithEase(ease);
}
