namespace Snoutkin.Engine;

// Where the gaps between letters are, for text fields.
public partial class Text
{
    /// <summary>The lower end and the height of a caret that stands before the unit of this index, in the node's units.</summary>
    public (Vec2 Foot, float Height) CaretAt(int index)
    {
        var (line, left, top) = LineOf(index);
        for (int i = line.Start; i < Math.Min(index, line.End); i++)
            left += _shaper.Units[i].Advance * _scale;
        return (new Vec2(left, top - line.Height * _scale), line.Height * _scale);
    }

    /// <summary>The gap nearest to a point.</summary>
    public int IndexAt(Vec2 local)
    {
        Rebuild();
        var lines = _lines.All;
        for (int n = 0; n < lines.Length; n++)
        {
            var (line, x, top) = LineOf(lines[n].Start);
            if (n < lines.Length - 1 && local.Y < top - line.Height * _scale)
                continue;
            int i = line.Start;
            for (; i < line.End; i++)
            {
                float advance = _shaper.Units[i].Advance * _scale;
                if (local.X < x + advance / 2)
                    break;
                x += advance;
            }
            return i;
        }
        return 0;
    }

    private (TextLine Line, float Left, float Top) LineOf(int index)
    {
        Rebuild();
        var rect = Node.Rect;
        var lines = _lines.All;
        ShownLines(rect.Height, out float height);
        float top = rect.Top - (int)_alignment / 3 * (rect.Height - height) / 2;
        int n = 0;
        for (; n < lines.Length - 1 && index >= lines[n + 1].Start; n++)
            top -= lines[n].Height * _scale;
        var line = lines.Length > 0 ? lines[n] : new TextLine(0, 0, 0, EmptyHeight);
        return (line, rect.X + (int)_alignment % 3 * (rect.Width - line.Width * _scale) / 2, top);
    }
}
