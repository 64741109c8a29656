/*
 * Gives raw images an opacity that is stored as a picture. ORawImage takes it from a second
 * texture, AlphaCombinedImage from the other half of the same one. Both remember the texture they
 * were given, return that one from Texture and pass the combined result to base.Texture. Setting
 * AlphaTexture or Vertical assigns Texture again, so the properties can be set in any order.
 */
namespace Snoutkin.Client;

/// <summary>A texture whose transparency may come in a second one.</summary>
public sealed class ORawImage : RawImage
{
    private Texture? _alphaTexture, _colors;

    public Texture? AlphaTexture
    {
        get => _alphaTexture;
        set
        {
            _alphaTexture = value;
            Texture = _colors;
        }
    }

    public override Texture? Texture
    {
        get => _colors;
        set
        {
            _colors = value;
            // Combines only when both textures have pixels; otherwise the given one is shown
            // unchanged.
            base.Texture = value?.Pixels is { } colors && _alphaTexture?.Pixels is { } alpha ? AlphaPixels.Combine(value.Name, colors, alpha) : value;
        }
    }
}

/// <summary>A texture with its colours in one half and its transparency in the other: below, or on the right.</summary>
public sealed class AlphaCombinedImage : RawImage
{
    private bool _vertical;
    private Texture? _halves;

    public bool Vertical
    {
        get => _vertical;
        set
        {
            _vertical = value;
            Texture = _halves;
        }
    }

    public override Texture? Texture
    {
        get => _halves;
        set
        {
            _halves = value;
            base.Texture = value?.Pixels is { } both
                ? AlphaPixels.Combine(value.Name, AlphaPixels.Half(both, _vertical, false), AlphaPixels.Half(both, _vertical, true))
                : value;
        }
    }
}

internal static class AlphaPixels
{
    /// <summary>Colours with the brightness of another picture as their opacity.</summary>
    public static Texture Combine(string name, Pixels colors, Pixels alpha)
    {
        var bytes = new byte[colors.Width * colors.Height * 4];
        Span<byte> color = colors.Bytes, opaque = alpha.Bytes;
        for (int y = 0; y < colors.Height; y++)
            for (int x = 0; x < colors.Width; x++)
            {
                int at = (y * colors.Width + x) * 4;
                // Takes the nearest pixel, so the sizes may differ: with colours 4 wide and alpha
                // 2 wide, x = 3 reads column 3 * 2 / 4 = 1. Only the first byte of that pixel
                // counts as brightness.
                int opacity = opaque[(y * alpha.Height / colors.Height * alpha.Width + x * alpha.Width / colors.Width) * 4];
                // Colours are multiplied by the opacity: 200 at opacity 128 becomes 200 * 128 /
                // 255 = 100.
                for (int i = 0; i < 3; i++)
                    bytes[at + i] = (byte)(color[at + i] * opacity / 255);
                bytes[at + 3] = (byte)opacity;
            }
        return new Texture(name, new Pixels(colors.Width, colors.Height, bytes));
    }

    public static Pixels Half(Pixels both, bool isVertical, bool isSecond)
    {
        // Whole-number division: with an odd size the last row or column belongs to neither half.
        var (width, height) = isVertical ? (both.Width, both.Height / 2) : (both.Width / 2, both.Height);
        // Counted in pixels. In a picture of 8 by 4 the lower half starts at 2 * 8 = 16, the right
        // half at 4.
        int start = !isSecond ? 0 : isVertical ? height * both.Width : width;
        var bytes = new byte[width * height * 4];
        // Source rows lie a full picture width apart, while the copy packs them at the width of
        // the half.
        for (int y = 0; y < height; y++)
            both.Bytes.Slice((start + y * both.Width) * 4, width * 4).CopyTo(bytes.AsSpan(y * width * 4));
        return new Pixels(width, height, bytes);
    }
}
