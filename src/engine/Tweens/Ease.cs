/*
 * Turns the progress of a motion, 0 to 1, into its eased share. The in kinds have formulas of
 * their own, and most out and in-out kinds are worked out from them by calling At again with a
 * neighbouring enum value.
 */
namespace Snoutkin.Engine;

/// <summary>How a motion is spread over its time. Out-quad is what a tween takes when nothing is said.</summary>
public enum Ease
{
    /// <summary>
    /// The order is part of the arithmetic: each out kind must directly follow its in kind, and
    /// each in-out kind its out kind.
    /// </summary>
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    private const float Overshoot = 1.70158f;

    /// <summary>
    /// OutCubic at .5 is 1 - InCubic(.5) = .875. InOutQuad at .25 is InQuad(.5) / 2 = .125, and at
    /// .75 it is .875.
    /// </summary>
    public static float At(Ease ease, float t) => ease switch
    {
        Ease.Linear => t,
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
        Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.InQuad => t * t,
        Ease.OutQuad => t * (2 - t),
        Ease.InCubic => t * t * t,
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        Ease.InCirc => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t)),
        Ease.InBack => t * t * ((Overshoot + 1) * t - Overshoot),
        Ease.InElastic => Elastic(t),
        Ease.InBounce => 1 - Bounce(1 - t),
        Ease.OutBounce => Bounce(t),
        Ease.OutCubic or Ease.OutQuart or Ease.OutQuint or Ease.OutExpo or Ease.OutCirc or Ease.OutBack or Ease.OutElastic
            => 1 - At(ease - 1, 1 - t),
        // The in-out kinds stand two places behind their in kind: half of it, then half of it backwards.
        _ => t < .5f ? At(ease - 2, t * 2) / 2 : 1 - At(ease - 2, (1 - t) * 2) / 2,
    };

    private static float Elastic(float t)
    {
        // The ends are set by hand because the formula gives about -.0005 at 0, not 0.
        if (t <= 0 || t >= 1)
            return t <= 0 ? 0 : 1;
        return -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * 2 * MathF.PI / .3f);
    }

    private static float Bounce(float t)
    {
        // As k equals d * d, the first arc reaches 1 at t = 1 / d. Each later arc shifts t to its
        // own lowest point before squaring it, and meets the next arc at 1.
        const float k = 7.5625f, d = 2.75f;
        if (t < 1 / d)
            return k * t * t;
        if (t < 2 / d)
            return k * (t -= 1.5f / d) * t + .75f;
        if (t < 2.5f / d)
            return k * (t -= 2.25f / d) * t + .9375f;
        return k * (t -= 2.625f / d) * t + .984375f;
    }
}
