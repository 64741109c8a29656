/*
 * Draws a text in two stages. Rebuild fills the inherited mesh with one box of four corners per
 * entry in _pens; MakeLetters then turns these into atlas quads in _letters, grouped by page in
 * _runs. Draw repeats the second stage only when the letters are old, the atlas has begun a new
 * generation or the size on screen has settled elsewhere. Colours and moved corners are read from
 * the boxes, so changes made to the mesh reach the letters. Layout is in node units, and
 * _bakedPixels converts it to the pixels the letters were painted at.
 */
namespace Snoutkin.Engine;

// The second half of a text: letters from the atlas, laid over the corners that the mesh gives them.
public partial class Text
{
    /// <summary>
    /// Counted in draws of unchanged scale. Until then the old letters are stretched, so a zoom
    /// does not fill the atlas with a new size at each step.
    /// </summary>
    private const int FramesUntilSharp = 8;

    /// <param name="Unit">-1 for a letter that was left out.</param>
    private readonly record struct LetterPlace(int Unit, Vec2 Pen);
    /// <summary>
    /// End is exclusive and counts in _letters.Vertices; a run starts where the one before it ends.
    /// </summary>
    private readonly record struct Run(nint Page, int End);

    /// <summary>
    /// Entry n belongs to the mesh's vertices n * 4 to n * 4 + 3, so a left-out letter keeps its
    /// entry, or all later ones would take the wrong box.
    /// </summary>
    private readonly List<LetterPlace> _pens = [];
    private readonly Mesh _letters = new();
    private readonly List<Run> _runs = [];
    private float _scale = 1, _bakedPixels, _lastPixels;
    private int _atlasGeneration, _steadyFrames;
    private bool _areLettersOld = true;
    private Vec2 _lastOrigin;

    internal override void Draw(Painter painter)
    {
        // A font that came after this text may have the letters that it lacked.
        if (_placedFonts != _fontVersion)
        {
            // Dirtying first lets the Rebuild below refill the mesh within this same draw.
            SetVerticesDirty();
            SizeWishChanged();
        }
        Rebuild();
        if (Mesh.Count == 0)
            return;
        // The order matters: _areLettersOld starts true, so MakeLetters sets _bakedPixels before
        // WantsOtherSize or the line below divides by it.
        if (_areLettersOld || _atlasGeneration != painter.Letters.Generation || WantsOtherSize(painter))
            MakeLetters(painter);
        // A text that stands still is put on whole pixels; one that moves would tremble there.
        bool onPixels = painter.IsUpright && painter.Origin == _lastOrigin && MathF.Abs(painter.UnitPixels / _bakedPixels - 1) < .01f;
        // Stored after the comparison, so the next draw can tell whether the text has moved since
        // this one.
        _lastOrigin = painter.Origin;
        int start = 0;
        foreach (var run in _runs)
        {
            painter.DrawLetters(_letters.Vertices[start..run.End], run.Page, onPixels);
            start = run.End;
        }
    }

    /// <summary>Letters are painted at the size at which they are seen, once that has stopped changing.</summary>
    private bool WantsOtherSize(Painter painter)
    {
        float pixels = painter.UnitPixels;
        // The tolerance is relative: at 2 pixels a unit, changes below .002 count as steady.
        _steadyFrames = MathF.Abs(pixels - _lastPixels) < .001f * pixels ? _steadyFrames + 1 : 0;
        _lastPixels = pixels;
        if (_steadyFrames < FramesUntilSharp || pixels <= 0 || MathF.Abs(pixels / _bakedPixels - 1) < .01f)
            return false;
        // Set before returning, because MakeLetters paints at this size.
        _bakedPixels = pixels;
        return true;
    }

    private void MakeLetters(Painter painter)
    {
        // The first time, or after a change of canvas scale, painting starts from the canvas scale
        // without waiting for steady draws. Taking over the origin makes the text count as
        // standing still in this very draw.
        if (_bakedPixels == 0 || _lastScreenScale != painter.CanvasScale)
            (_bakedPixels, _lastScreenScale, _lastOrigin) = (painter.CanvasScale, painter.CanvasScale, painter.Origin);
        // A full atlas begins anew in the middle; what was found before is lost then.
        for (int tries = 0; tries < 2; tries++)
        {
            // Noted before the letters are fetched, so a restart of the atlas during AddLayers
            // shows as a difference. If the second try is interrupted too, the old number stays
            // and the next Draw makes the letters again.
            _atlasGeneration = painter.Letters.Generation;
            _letters.Clear();
            _runs.Clear();
            AddLayers(painter.Letters);
            if (_atlasGeneration == painter.Letters.Generation)
                break;
        }
        _areLettersOld = false;
    }

    private float _lastScreenScale;

    /// <summary>All shadows, then all outlines, then all faces: an outline never covers its neighbour's face.</summary>
    private void AddLayers(LetterAtlas atlas)
    {
        var outline = Node.Get<Outline>() is { IsActiveAndEnabled: true } o ? o : null;
        var shadow = Node.Get<Shadow>() is { IsActiveAndEnabled: true } s ? s : null;
        var gradient = Node.Get<Gradient>() is { IsActiveAndEnabled: true } g ? g : null;
        float size = _fontSize * _scale, stroke = outline?.WidthFor(size, _scale) ?? 0;
        // The shadow gets the outline's stroke as well, so it matches the outlined shape.
        if (shadow != null)
            AddLayer(atlas, stroke, shadow.Color, shadow.DistanceFor(size), null);
        if (outline != null)
            AddLayer(atlas, stroke, outline.Color, Vec2.Zero, null);
        AddLayer(atlas, 0, null, Vec2.Zero, gradient);
    }

    /// <summary>
    /// Without a colour the letters keep those of the mesh, or take the gradient's.
    /// </summary>
    private void AddLayer(LetterAtlas atlas, float stroke, Color? color, Vec2 shift, Gradient? gradient)
    {
        for (int i = 0; i < _pens.Count; i++)
        {
            if (_pens[i].Unit < 0)
                continue;
            ref readonly var unit = ref _shaper.Units[_pens[i].Unit];
            var style = _shaper.Styles[unit.Style];
            for (int n = 0; n < unit.GlyphCount; n++)
            {
                var glyph = _shaper.Glyphs[unit.FirstGlyph + n];
                // Bold adds a stroke of 1/24 of the size, 2 units at size 48 and scale 1. It comes
                // on top of the outline's stroke, so the outline still stands out around a bold
                // face.
                float thicker = style.Bold ? style.Size * _scale / 24 : 0;
                var letter = atlas.Get(new LetterKey(glyph.Face, glyph.Id, style.Size * _scale * _bakedPixels, (stroke + thicker) * _bakedPixels));
                if (letter.Page != 0)
                    AddLetter(i, unit, glyph, letter, color, shift, gradient);
            }
        }
    }

    private void AddLetter(int place, in TextUnit unit, in Glyph glyph, in Letter letter, Color? color, Vec2 shift, Gradient? gradient)
    {
        var pen = _pens[place].Pen;
        // The corners as they are now; ink below is the same box as laid out, and the difference
        // between them is the movement.
        var box = Mesh.Vertices.Slice(place * 4, 4);
        // Whole pixels, or the letter is blurred.
        float x = (MathF.Round((pen.X + glyph.X * _scale) * _bakedPixels) + letter.Left) / _bakedPixels;
        float y = (MathF.Round((pen.Y + glyph.Y * _scale) * _bakedPixels) - letter.Top) / _bakedPixels;
        var size = new Vec2(letter.Width, letter.Height) / _bakedPixels;
        var ink = Rect.Between(pen + new Vec2(unit.InkLeft, unit.InkBottom) * _scale, pen + new Vec2(unit.InkRight, unit.InkTop) * _scale);
        // The share of the letter above the middle colour. With its top at 30, the middle at 22
        // and a height of 20 it is .4, giving parts 0 to .4 and .4 to 1. Corner colours blend only
        // between two ends, so a third colour needs its own corners. A letter wholly on one side
        // resets this to 0 and is drawn once.
        float upper = 0;
        if (gradient?.Middle != null)
        {
            // A letter that crosses the middle colour is drawn in two parts.
            upper = Math.Clamp((y - (pen.Y + CapHeight * _fontSize * _scale * Gradient.MiddleHeight)) / size.Y, 0, 1);
            if (upper is > 0 and < 1)
                AddQuad(letter, new Vec2(x, y), size, 0, upper, box, ink, pen.Y, color, shift, gradient);
            else
                upper = 0;
        }
        AddQuad(letter, new Vec2(x, y), size, upper, 1, box, ink, pen.Y, color, shift, gradient);
    }

    /// <summary>Draws a letter's part between two heights, counted from its top.</summary>
    private void AddQuad(in Letter letter, Vec2 topLeft, Vec2 size, float from, float to, ReadOnlySpan<Vertex> box, Rect ink, float baseLine,
        Color? color, Vec2 shift, Gradient? gradient)
    {
        float top = topLeft.Y - size.Y * from, bottom = topLeft.Y - size.Y * to;
        float v0 = letter.UvMin.Y + (letter.UvMax.Y - letter.UvMin.Y) * from, v1 = letter.UvMin.Y + (letter.UvMax.Y - letter.UvMin.Y) * to;
        var quad = _letters.Add();
        // Corners run upper left, upper right, lower right, lower left, as in box; IsMoved and
        // Follow rely on that order.
        quad[0] = new Vertex(new Vec2(topLeft.X, top), new Vec2(letter.UvMin.X, v0), box[0].Color);
        quad[1] = new Vertex(new Vec2(topLeft.X + size.X, top), new Vec2(letter.UvMax.X, v0), box[1].Color);
        quad[2] = new Vertex(new Vec2(topLeft.X + size.X, bottom), new Vec2(letter.UvMax.X, v1), box[2].Color);
        quad[3] = new Vertex(new Vec2(topLeft.X, bottom), new Vec2(letter.UvMin.X, v1), box[3].Color);
        bool isMoved = IsMoved(box, ink);
        for (int i = 0; i < 4; i++)
        {
            ref var corner = ref quad[i];
            // Colour is chosen before the corner moves, so the gradient follows the letter's own
            // height, 0 at the base line and 1 at cap height. Alpha comes from the mesh: an
            // outline of .5 on a text faded to .5 gets .25.
            if (color is { } plain)
                corner.Color = plain.WithAlpha(plain.A * corner.Color.A);
            else if (gradient != null)
                corner.Color = gradient.At((corner.Position.Y - baseLine) / (CapHeight * _fontSize * _scale)).WithAlpha(corner.Color.A);
            if (isMoved)
                corner.Position = Follow(corner.Position, ink, box);
            // Comes last, since Follow compares with boxes that know nothing of the shift.
            corner.Position += shift;
        }
        // Only the latest run may grow. A page that returns after another gets a new run, which
        // keeps the layers in painting order.
        if (_runs.Count > 0 && _runs[^1].Page == letter.Page)
            _runs[^1] = new Run(letter.Page, _letters.Count);
        else
            _runs.Add(new Run(letter.Page, _letters.Count));
    }

    private static bool IsMoved(ReadOnlySpan<Vertex> box, Rect ink) =>
        box[3].Position != ink.Min || box[1].Position != ink.Max ||
        box[0].Position != new Vec2(ink.X, ink.Top) || box[2].Position != new Vec2(ink.Right, ink.Y);

    /// <summary>Where a point goes when the corners of its box have moved.</summary>
    private static Vec2 Follow(Vec2 point, Rect ink, ReadOnlySpan<Vertex> box)
    {
        // Shares of the ink box, which may pass 0 or 1 because strokes reach beyond it; an empty
        // width or height gives 0 instead of a division by zero. Blending the moved corners by
        // these shares carries slants and turns over to the letter.
        float x = ink.Width > 0 ? (point.X - ink.X) / ink.Width : 0, y = ink.Height > 0 ? (point.Y - ink.Y) / ink.Height : 0;
        return Vec2.Lerp(Vec2.Lerp(box[3].Position, box[2].Position, x), Vec2.Lerp(box[0].Position, box[1].Position, x), y);
    }
}
