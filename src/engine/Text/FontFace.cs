using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Snoutkin.Engine;

/// <summary>One font file, ready for shaping and for drawing letters.</summary>
internal sealed class FontFace
{
    /// <summary>Shaping counts in these parts of the letter size.</summary>
    public const int Em = 1 << 16;

    private readonly SKData _data;

    private FontFace(SKData data, SKTypeface typeface)
    {
        (_data, Typeface) = (data, typeface);
        using var blob = new Blob(data.Data, (int)data.Size, MemoryMode.ReadOnly);
        using var face = new Face(blob, 0);
        Shaper = new HarfBuzzSharp.Font(face);
        Shaper.SetFunctionsOpenType();
        Shaper.SetScale(Em, Em);
        CapHeight = Shaper.OpenTypeMetrics.TryGetPosition(OpenTypeMetricsTag.CapHeight, out int cap) && cap > 0 ? (float)cap / Em : .7f;
        // Thai stacks marks above and below its letters, and lines must not run into each other.
        LineHeight = Has('ก') ? 1.5f : 1.2f;
    }

    public SKTypeface Typeface { get; }
    public HarfBuzzSharp.Font Shaper { get; }

    /// <summary>As shares of the letter size.</summary>
    public float CapHeight { get; }
    public float LineHeight { get; }

    /// <summary>Null when the bytes are no font.</summary>
    public static FontFace? Load(byte[] bytes)
    {
        // Ten megabytes need not be there twice: both libraries read from the array, which stays where it is.
        var held = GCHandle.Alloc(bytes, GCHandleType.Pinned);
        var data = SKData.Create(held.AddrOfPinnedObject(), bytes.Length, (_, _) => held.Free());
        var typeface = SKTypeface.FromData(data, 0);
        if (typeface != null && typeface.GlyphCount > 0)
            return new FontFace(data, typeface);
        data.Dispose();
        return null;
    }

    public bool Has(int codepoint) => Shaper.TryGetNominalGlyph((uint)codepoint, out uint glyph) && glyph != 0;
}
