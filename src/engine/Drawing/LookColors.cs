using SkiaSharp;

namespace Snoutkin.Engine;

/// <summary>What the looks do to colours: each draws everything by its brightness between two colours of its own.</summary>
internal static class LookColors
{
    private const float Red = .30f, Green = .59f, Blue = .11f;

    /// <summary>In the order of <see cref="Look"/>.</summary>
    private static readonly (Color Dark, Color Light)[] Ends =
    [
        default,
        (Color.Parse("#1C2A5E"), Color.White),
        (Color.Parse("#3F66AE"), Color.White),
        (Color.Parse("#55699C"), Color.Parse("#EAF2FB")),
    ];
    private static readonly SKColorFilter[] Filters = [.. Ends.Select(static ends => Filter(ends.Dark, ends.Light))];

    public static Color Apply(Look look, Color c)
    {
        if (look == Look.Normal)
            return c;
        float light = c.R * Red + c.G * Green + c.B * Blue;
        return Color.Lerp(Ends[(int)look].Dark, Ends[(int)look].Light, light).WithAlpha(c.A);
    }

    public static SKBitmap Apply(Look look, SKBitmap pixels)
    {
        var result = new SKBitmap(pixels.Info);
        using var canvas = new SKCanvas(result);
        using var paint = new SKPaint { ColorFilter = Filters[(int)look], BlendMode = SKBlendMode.Src };
        canvas.DrawBitmap(pixels, 0, 0, SKSamplingOptions.Default, paint);
        return result;
    }

    private static SKColorFilter Filter(Color dark, Color light) => SKColorFilter.CreateColorMatrix(
    [
        (light.R - dark.R) * Red, (light.R - dark.R) * Green, (light.R - dark.R) * Blue, 0, dark.R,
        (light.G - dark.G) * Red, (light.G - dark.G) * Green, (light.G - dark.G) * Blue, 0, dark.G,
        (light.B - dark.B) * Red, (light.B - dark.B) * Green, (light.B - dark.B) * Blue, 0, dark.B,
        0, 0, 0, 1, 0,
    ]);
}
