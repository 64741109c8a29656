/*
 * Turns an effect type into its fixed colour, or for a gradient into a pair of colours. Each
 * getter looks its type up in a table that is filled once and not changed here. A type without an
 * entry, such as None or Custom, yields white, so callers need no check of their own.
 */
namespace Snoutkin.Client;

/// <summary>The fixed colours of shadows, outlines and two-colour texts.</summary>
public static class TextEffect
{
    public enum ShadowEffectType { None = 0, DarkBrown = 1, PaleBrown = 2, DarkGreen = 3, DarkRed = 4, DarkBlue = 5, Custom = 6 }
    public enum OutlineEffectType { None = 0, DarkBrown = 1, PaleBrown = 2, DarkGreen = 3, DarkRed = 4, DarkBlue = 5, Custom = 6 }
    /// <summary>
    /// Custom is 7 here but 6 in the other two enums, and Red and Green stand at other numbers than
    /// DarkRed and DarkGreen, so a number must not be carried from one enum to another.
    /// </summary>
    public enum GradientEffectType { None = 0, Yellow = 1, Orange = 2, Green = 3, Red = 4, Blue = 5, PinkBrown = 6, Custom = 7 }

    public sealed class GradientEffectColor(Color color0, Color color1)
    {
        public Color Color0 = color0;
        public Color Color1 = color1;
    }

    private static readonly Dictionary<ShadowEffectType, Color> s_shadowColorDict = new()
    {
        [ShadowEffectType.DarkBrown] = Rgb(174, 49, 0),
        [ShadowEffectType.PaleBrown] = Rgb(103, 75, 56),
        [ShadowEffectType.DarkGreen] = Rgb(51, 111, 0),
        [ShadowEffectType.DarkRed] = Rgb(124, 20, 38),
        [ShadowEffectType.DarkBlue] = Rgb(30, 61, 97),
    };

    /// <summary>
    /// Only DarkRed and DarkBlue equal their shadow colours; the other three differ, so the two
    /// tables cannot be merged.
    /// </summary>
    private static readonly Dictionary<OutlineEffectType, Color> s_outlineColorDict = new()
    {
        [OutlineEffectType.DarkBrown] = Rgb(201, 104, 0),
        [OutlineEffectType.PaleBrown] = Rgb(125, 58, 6),
        [OutlineEffectType.DarkGreen] = Rgb(34, 142, 6),
        [OutlineEffectType.DarkRed] = Rgb(124, 20, 38),
        [OutlineEffectType.DarkBlue] = Rgb(30, 61, 97),
    };

    private static readonly Dictionary<GradientEffectType, GradientEffectColor> s_gradientColorDict = new()
    {
        [GradientEffectType.Yellow] = new(Rgb(253, 243, 203), Rgb(249, 219, 115)),
        [GradientEffectType.Orange] = new(Rgb(254, 253, 250), Rgb(250, 240, 197)),
        [GradientEffectType.Green] = new(Rgb(253, 254, 250), Rgb(243, 250, 197)),
        [GradientEffectType.Red] = new(Rgb(254, 251, 250), Rgb(250, 215, 195)),
        [GradientEffectType.Blue] = new(Rgb(251, 254, 254), Rgb(195, 250, 244)),
        [GradientEffectType.PinkBrown] = new(Rgb(209, 155, 165), Rgb(177, 123, 123)),
    };

    /// <summary>
    /// Scales 0 to 255 down to 0 to 1; the f keeps the division from being cut to whole numbers, so
    /// 51 gives 0.2 and not 0.
    /// </summary>
    private static Color Rgb(int r, int g, int b) => new(r / 255f, g / 255f, b / 255f);

    /// <summary>White for a type without a colour of its own.</summary>
    public static Color GetShadowEffectColor(ShadowEffectType type) => s_shadowColorDict.GetValueOrDefault(type, Color.White);
    public static Color GetOutlineEffectColor(OutlineEffectType type) => s_outlineColorDict.GetValueOrDefault(type, Color.White);
    /// <summary>
    /// A known type gets the stored pair itself, so a write to its fields shows in later calls; an
    /// unknown type gets a new white pair each time.
    /// </summary>
    public static GradientEffectColor GetGradientEffectColor(GradientEffectType type) =>
        s_gradientColorDict.TryGetValue(type, out var pair) ? pair : new GradientEffectColor(Color.White, Color.White);
}
