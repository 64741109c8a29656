/*
 * Finds a point on a Bézier curve by mixing neighbouring points until one is left.
 */
namespace Snoutkin.Engine;

public static class Bezier
{
    private const int MostPoints = 8;

    /// <summary>The place on the curve; outside 0 to 1 it stays at the ends.</summary>
    public static Vec2 At(ReadOnlySpan<Vec2> points, float t)
    {
        if (points.Length is 0 or > MostPoints)
            throw new ArgumentOutOfRangeException(nameof(points));
        t = Math.Clamp(t, 0, 1);
        Span<Vec2> left = stackalloc Vec2[points.Length];
        points.CopyTo(left);
        // Three points take two mixes, then one. Going upwards, left[i + 1] still holds the value
        // of the round before.
        for (int n = points.Length - 1; n > 0; n--)
            for (int i = 0; i < n; i++)
                left[i] = Vec2.Lerp(left[i], left[i + 1], t);
        return left[0];
    }
}
