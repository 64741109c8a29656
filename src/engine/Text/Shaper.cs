/*
 * Splits a text into one unit per char, then fills those units with glyphs, advances and ink.
 * Shape first has Read sort the chars into units and collect the visible ones without their tags;
 * it then cuts these into runs of one face, size and weight, and ShapeRun gives each run to
 * HarfBuzz. Results go back to the units through _unitOfLetter. Without a font only kinds, styles,
 * line heights and boxes are filled in. All results are overwritten by the next Shape.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Snoutkin.Engine;

/// <summary>One UTF-16 unit of a text. Lengths are canvas units at the text's own letter size; the box is the ink around the pen on the base line.</summary>
internal struct TextUnit
{
    public UnitKind Kind;
    public int Style;
    /// <summary>
    /// A range in Glyphs. The count stays 0 for tags and for the second half of a surrogate pair,
    /// whose glyph belongs to the first.
    /// </summary>
    public int FirstGlyph, GlyphCount;
    public float Advance, LineHeight;
    public float InkLeft, InkBottom, InkRight, InkTop;
}

/// <summary>A letter's shape and its place relative to the pen of its unit.</summary>
internal readonly record struct Glyph(FontFace Face, ushort Id, float X, float Y);

/// <summary>Turns a text into glyphs with their places, without lines yet.</summary>
internal sealed class Shaper
{
    /// <summary>
    /// Shared by all shapers, so only one run may be in it at a time. This cluster level lets a
    /// mark keep its own cluster, and so its own unit, instead of joining its base letter.
    /// </summary>
    private static readonly Buffer Buffer = new() { ClusterLevel = ClusterLevel.MonotoneCharacters };

    // A ligature would take away the corners of all but its first letter.
    private static readonly Feature[] Features = [new(Tag.Parse("liga"), 0), new(Tag.Parse("clig"), 0)];

    private readonly Markup _markup = new();
    private readonly List<TextUnit> _units = [];
    private readonly List<char> _letters = [];
    /// <summary>
    /// Runs parallel to _letters. For "A&lt;color=red&gt;V" it holds 0 and 12, so A and V are
    /// neighbours when shaped.
    /// </summary>
    private readonly List<int> _unitOfLetter = [];

    public List<Glyph> Glyphs { get; } = [];
    public List<LetterStyle> Styles => _markup.Styles;
    /// <summary>
    /// A view into the list itself: writing to it changes the units, and it must not be kept over
    /// another Shape.
    /// </summary>
    public Span<TextUnit> Units => CollectionsMarshal.AsSpan(_units);

    public void Shape(string text, Font? font, float size, bool bold, bool richText, bool capitals = false)
    {
        _units.Clear();
        _letters.Clear();
        _unitOfLetter.Clear();
        Glyphs.Clear();
        _markup.Reset(new LetterStyle(size, bold, null));
        Read(text, richText, capitals, font?.Face.LineHeight ?? 1.2f);
        if (font == null)
            return;
        var letters = CollectionsMarshal.AsSpan(_letters);
        for (int i = 0; i < letters.Length;)
        {
            int start = i;
            int style = Units[_unitOfLetter[i]].Style;
            var face = FaceFor(font, letters, i, null);
            // The first letter passes both tests, so every run has at least one. A surrogate pair
            // is stepped over whole, or its halves could land in different runs.
            while (i < letters.Length && IsSameRun(style, Units[_unitOfLetter[i]].Style) && FaceFor(font, letters, i, face) == face)
                i += char.IsSurrogatePair(letters[i], i + 1 < letters.Length ? letters[i + 1] : ' ') ? 2 : 1;
            ShapeRun(letters, start, i - start, face, Styles[style].Size);
        }
    }

    /// <summary>Colour alone does not part two letters: they still make room for each other.</summary>
    private bool IsSameRun(int a, int b) => a == b || Styles[a].Size == Styles[b].Size && Styles[a].Bold == Styles[b].Bold;

    private void Read(string text, bool richText, bool capitals, float lineHeight)
    {
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            Vec2? box = null;
            int tag = richText && c == '<' ? _markup.Read(text.AsSpan(i), out box) : 0;
            var unit = new TextUnit { Style = _markup.Current };
            unit.LineHeight = Styles[unit.Style].Size * lineHeight;
            if (tag > 0)
            {
                unit.Kind = UnitKind.Markup;
                if (box is { } b)
                    (unit.Kind, unit.Advance, unit.InkRight, unit.InkTop) = (UnitKind.Box, b.X, b.X, b.Y);
                _units.Add(unit);
                // Every char of the tag gets a unit, which keeps unit numbers equal to places in
                // the text. The first one carries the box, if there is one.
                for (int n = 1; n < tag; n++)
                    _units.Add(new TextUnit { Kind = UnitKind.Markup });
                i += tag - 1;
                continue;
            }
            unit.Kind = c == '\n' ? UnitKind.NewLine : char.IsWhiteSpace(c) ? UnitKind.Space : UnitKind.Letter;
            // Line feeds, tabs and other control signs keep a unit but are not shaped, so their
            // advance stays 0.
            if (c >= ' ')
            {
                // Its capital is young, and .NET does not know it.
                _letters.Add(!capitals ? c : c == 'ß' ? 'ẞ' : char.ToUpperInvariant(c));
                _unitOfLetter.Add(i);
            }
            _units.Add(unit);
        }
    }

    private static FontFace FaceFor(Font font, ReadOnlySpan<char> text, int i, FontFace? present)
    {
        int code = char.IsHighSurrogate(text[i]) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1])
            ? char.ConvertToUtf32(text[i], text[i + 1])
            : text[i];
        // Gaps and marks stay with the letters before them, so that a word is shaped as one.
        bool follows = present != null && (code == ' ' || CharUnicodeInfo.GetUnicodeCategory(code) == UnicodeCategory.NonSpacingMark);
        return follows && present!.Has(code) ? present : font.FaceFor(code);
    }

    private void ShapeRun(ReadOnlySpan<char> text, int start, int length, FontFace face, float size)
    {
        Buffer.ClearContents();
        // Passing the whole text with a range makes the clusters count from the start of _letters,
        // not of the run, so they can index _unitOfLetter directly.
        Buffer.AddUtf16(text, start, length);
        Buffer.GuessSegmentProperties();
        // Set after the guess, which would choose right to left for some scripts. Units are filled
        // in rising order.
        Buffer.Direction = Direction.LeftToRight;
        face.Shaper.Shape(Buffer, Features);
        var infos = Buffer.GetGlyphInfoSpan();
        var places = Buffer.GetGlyphPositionSpan();
        // At size 32 an advance of 32768 becomes 32768 * 32 / 65536 = 16 canvas units.
        float unitSize = size / FontFace.Em, pen = 0;
        int unitIndex = -1;
        for (int i = 0; i < infos.Length; i++)
        {
            int at = _unitOfLetter[(int)infos[i].Cluster];
            // The reference stays valid because _units does not grow while runs are shaped.
            ref var unit = ref Units[at];
            if (at != unitIndex)
            {
                (unitIndex, pen) = (at, 0);
                (unit.FirstGlyph, unit.GlyphCount) = (Glyphs.Count, 0);
                // A fallback face can need more room than the text's own font: at size 20 a factor
                // of 1.5 raises 24 to 30.
                unit.LineHeight = Math.Max(unit.LineHeight, size * face.LineHeight);
            }
            // After shaping this is a glyph number, and 0 means the face lacks the letter: it is
            // neither drawn nor given room.
            if (infos[i].Codepoint != 0)
            {
                var glyph = new Glyph(face, (ushort)infos[i].Codepoint, pen + places[i].XOffset * unitSize, places[i].YOffset * unitSize);
                Glyphs.Add(glyph);
                unit.GlyphCount++;
                AddInk(ref unit, glyph, unitSize);
                pen += places[i].XAdvance * unitSize;
            }
            unit.Advance = pen;
        }
    }

    private static void AddInk(ref TextUnit unit, in Glyph glyph, float unitSize)
    {
        if (!glyph.Face.Shaper.TryGetGlyphExtents(glyph.Id, out var ink) || ink.Width == 0)
            return;
        float left = glyph.X + ink.XBearing * unitSize, top = glyph.Y + ink.YBearing * unitSize;
        // HarfBuzz measures height downwards from the top, so it is negative and the bottom comes
        // out below: a top of 10 and a height of -12 give -2.
        float right = left + ink.Width * unitSize, bottom = top + ink.Height * unitSize;
        // A fresh unit has an empty box at 0, which must be replaced, not widened, or the pen's
        // own place would count as ink.
        bool isFirst = unit.InkRight <= unit.InkLeft;
        unit.InkLeft = isFirst ? left : Math.Min(unit.InkLeft, left);
        unit.InkRight = isFirst ? right : Math.Max(unit.InkRight, right);
        unit.InkBottom = isFirst ? bottom : Math.Min(unit.InkBottom, bottom);
        unit.InkTop = isFirst ? top : Math.Max(unit.InkTop, top);
    }
}
