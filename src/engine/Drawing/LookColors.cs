using System.Runtime.Intrinsics;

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

    public static Color Apply(Look look, Color c)
    {
        if (look == Look.Normal)
            return c;
        float light = c.R * Red + c.G * Green + c.B * Blue;
        return Color.Lerp(Ends[(int)look].Dark, Ends[(int)look].Light, light).WithAlpha(c.A);
    }

    /// <summary>Whole pages change within a frame, so four pixels are counted at once. Their colours are multiplied by opacity.</summary>
    public static void Apply(Look look, ReadOnlySpan<uint> from, Span<uint> to)
    {
        var shades = new Shades(Ends[(int)look].Dark, Ends[(int)look].Light);
        int i = 0;
        for (; i <= from.Length - Vector128<uint>.Count; i += Vector128<uint>.Count)
            shades.Apply(Vector128.Create(from[i..])).CopyTo(to[i..]);
        for (; i < from.Length; i++)
            to[i] = shades.Apply(Vector128.Create(from[i])).ToScalar();
    }

    /// <summary>Counts in whole numbers: brightness in 2048ths, results in 2^23rds.</summary>
    private readonly struct Shades(Color dark, Color light)
    {
        private const float Brightness = 1 << 11, Rest = 1 << 12, Result = Brightness * Rest;

        private readonly uint _darkRed = (uint)(dark.R * Result), _darkGreen = (uint)(dark.G * Result), _darkBlue = (uint)(dark.B * Result);
        private readonly uint _red = (uint)((light.R - dark.R) * Rest), _green = (uint)((light.G - dark.G) * Rest), _blue = (uint)((light.B - dark.B) * Rest);

        public Vector128<uint> Apply(Vector128<uint> pixels)
        {
            var colour = Vector128.Create(255u);
            var alpha = pixels >> 24;
            var light = (pixels & colour) * (uint)(Red * Brightness) + (pixels >> 8 & colour) * (uint)(Green * Brightness) + (pixels >> 16 & colour) * (uint)(Blue * Brightness);
            return Mix(alpha, _darkRed, light, _red) | Mix(alpha, _darkGreen, light, _green) << 8 | Mix(alpha, _darkBlue, light, _blue) << 16 | alpha << 24;
        }

        private static Vector128<uint> Mix(Vector128<uint> alpha, uint dark, Vector128<uint> light, uint range) =>
            (alpha * dark + light * range + Vector128.Create((uint)Result / 2)) >> 23;
    }
}
