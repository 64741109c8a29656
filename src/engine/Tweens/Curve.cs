namespace Snoutkin.Engine;

/// <summary>One point of a curve with the slopes on both sides.</summary>
public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>A value over time through keys, smooth between them; before the first and after the last key it stays.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    public static readonly Curve Line = new(new CurveKey(0, 0, 1, 1), new CurveKey(1, 1, 1, 1));

    /// <summary>Goes smoothly through the given points, without swinging past them.</summary>
    public static Curve Through(params (float Time, float Value)[] points)
    {
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            float slope = 0;
            if (i > 0 && i < points.Length - 1)
            {
                float before = Slope(points[i - 1], points[i]), after = Slope(points[i], points[i + 1]);
                slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
            }
            keys[i] = new CurveKey(points[i].Time, points[i].Value, slope, slope);
        }
        return new Curve(keys);
    }

    private static float Slope((float Time, float Value) a, (float Time, float Value) b) =>
        b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0;

    public float Length => keys.Length == 0 ? 0 : keys[^1].Time;
    public IReadOnlyList<CurveKey> Keys => keys;

    /// <summary>The value at a time; a curve without keys gives 0.</summary>
    public float At(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return Between(keys[i - 1], keys[i], time);
        return keys[^1].Value;
    }

    private static float Between(CurveKey a, CurveKey b, float time)
    {
        float span = b.Time - a.Time, t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutSlope
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InSlope;
    }
}
