using SkiaSharp;

namespace Snoutkin.Engine;

/// <summary>A letter as it is drawn at one size. <paramref name="Stroke"/> is the width of a line around it, in pixels too.</summary>
internal readonly record struct LetterKey(FontFace Face, ushort Glyph, float Pixels, float Stroke);

/// <summary>Where a letter lies in its page, and how its box stands to the pen on the base line, in device pixels (down is positive).</summary>
internal readonly record struct Letter(nint Page, Vec2 UvMin, Vec2 UvMax, int Left, int Top, int Width, int Height);

/// <summary>White letters side by side in a few pages, painted when they are first wanted.</summary>
internal sealed class LetterAtlas(Screen screen) : IDisposable
{
    private const int PageSize = 1024, MaxPages = 8, Gap = 1;

    private readonly Dictionary<LetterKey, Letter> _letters = [];
    private readonly List<nint> _pages = [];
    private SKBitmap _scratch = new(new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Premul));
    private readonly SKPaint _paint = new() { Color = SKColors.White, IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private int _x = Gap, _y = Gap, _rowHeight, _screenGeneration = screen.Generation;

    /// <summary>Grows when all letters were thrown away: texts look theirs up again.</summary>
    public int Generation { get; private set; }

    public void NextFrame()
    {
        if (_screenGeneration == screen.Generation)
            return;
        _screenGeneration = screen.Generation;
        _pages.Clear();
        Forget();
    }

    /// <returns>A letter without a page when there is nothing to see.</returns>
    public Letter Get(in LetterKey key)
    {
        if (!_letters.TryGetValue(key, out var letter))
            _letters[key] = letter = Paint(key);
        return letter;
    }

    private Letter Paint(in LetterKey key)
    {
        using var font = new SKFont(key.Face.Typeface, key.Pixels) { Hinting = SKFontHinting.None };
        using var path = font.GetGlyphPath(key.Glyph);
        if (path == null || path.IsEmpty)
            return default;
        var ink = path.Bounds;
        int pad = (int)MathF.Ceiling(key.Stroke / 2) + 1;
        int left = (int)MathF.Floor(ink.Left) - pad, top = (int)MathF.Floor(ink.Top) - pad;
        int width = (int)MathF.Ceiling(ink.Right) + pad - left, height = (int)MathF.Ceiling(ink.Bottom) + pad - top;
        if (width + 2 * Gap > PageSize || height + 2 * Gap > PageSize || !FindRoom(width, height))
            return default;
        PaintScratch(path, left, top, width, height, key.Stroke);
        screen.Update(_pages[^1], _x, _y, _scratch, width, height);
        var letter = new Letter(_pages[^1], new Vec2(_x, _y) / PageSize, new Vec2(_x + width, _y + height) / PageSize, left, top, width, height);
        _x += width + Gap;
        _rowHeight = Math.Max(_rowHeight, height);
        return letter;
    }

    private void PaintScratch(SKPath path, int left, int top, int width, int height, float stroke)
    {
        if (_scratch.Width < width || _scratch.Height < height)
        {
            _scratch.Dispose();
            _scratch = new SKBitmap(new SKImageInfo(PageSize, PageSize, SKColorType.Rgba8888, SKAlphaType.Premul));
        }
        using var canvas = new SKCanvas(_scratch);
        canvas.ClipRect(new SKRect(0, 0, width, height));
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(-left, -top);
        (_paint.Style, _paint.StrokeWidth) = (stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill, stroke);
        canvas.DrawPath(path, _paint);
    }

    private bool FindRoom(int width, int height)
    {
        if (_x + width + Gap > PageSize)
            (_x, _y, _rowHeight) = (Gap, _y + _rowHeight + Gap, 0);
        if (_pages.Count > 0 && _y + height + Gap <= PageSize)
            return true;
        if (_pages.Count == MaxPages)
        {
            foreach (var page in _pages)
                screen.Free(page);
            _pages.Clear();
            Forget();
        }
        using var empty = new SKBitmap(new SKImageInfo(PageSize, PageSize, SKColorType.Rgba8888, SKAlphaType.Premul), SKBitmapAllocFlags.ZeroPixels);
        nint next = screen.NewTexture(empty);
        if (next == 0)
            return false;
        _pages.Add(next);
        (_x, _y, _rowHeight) = (Gap, Gap, 0);
        return true;
    }

    private void Forget()
    {
        _letters.Clear();
        (_x, _y, _rowHeight) = (Gap, Gap, 0);
        Generation++;
    }

    public void Dispose()
    {
        foreach (var page in _pages)
            screen.Free(page);
        _scratch.Dispose();
        _paint.Dispose();
    }
}
