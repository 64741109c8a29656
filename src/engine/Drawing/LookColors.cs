using SkiaSharp;

namespace Snoutkin.Engine;

/// <summary>What the looks do to colours: grey runs from black to white, a sketch from blue to white.</summary>
internal static class LookColors
{
    private const float Red = .30f, Green = .59f, Blue = .11f;

    private static readonly Color SketchInk = Color.Parse("#3F66AE");
    private static readonly SKColorFilter GreyFilter = Filter(Color.Black);
    private static readonly SKColorFilter SketchFilter = Filter(SketchInk);

    public static Color Apply(Look look, Color c)
    {
        if (look == Look.Normal)
            return c;
        float light = c.R * Red + c.G * Green + c.B * Blue;
        return Color.Lerp(look == Look.Sketch ? SketchInk : Color.Black, Color.White, light).WithAlpha(c.A);
    }

    public static SKBitmap Apply(Look look, SKBitmap pixels)
    {
        var result = new SKBitmap(pixels.Info);
        using var canvas = new SKCanvas(result);
        using var paint = new SKPaint { ColorFilter = look == Look.Sketch ? SketchFilter : GreyFilter, BlendMode = SKBlendMode.Src };
        canvas.DrawBitmap(pixels, 0, 0, SKSamplingOptions.Default, paint);
        return result;
    }

    private static SKColorFilter Filter(Color dark) => SKColorFilter.CreateColorMatrix(
    [
        (1 - dark.R) * Red, (1 - dark.R) * Green, (1 - dark.R) * Blue, 0, dark.R,
        (1 - dark.G) * Red, (1 - dark.G) * Green, (1 - dark.G) * Blue, 0, dark.G,
        (1 - dark.B) * Red, (1 - dark.B) * Green, (1 - dark.B) * Blue, 0, dark.B,
        0, 0, 0, 1, 0,
    ]);
}
