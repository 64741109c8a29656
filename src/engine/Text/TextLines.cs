using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>Units from <paramref name="Start"/> to before <paramref name="End"/>.</summary>
internal readonly record struct TextLine(int Start, int End, float Width, float Height);

/// <summary>Parts shaped units into lines and measures them.</summary>
internal sealed class TextLines
{
    private readonly List<TextLine> _lines = [];

    public Span<TextLine> All => CollectionsMarshal.AsSpan(_lines);
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>A word had to be cut because it is wider than the line.</summary>
    public bool HasCutWord { get; private set; }

    /// <param name="width">The room for a line; infinite where text does not wrap.</param>
    public void Break(string text, ReadOnlySpan<TextUnit> units, float width, float emptyHeight)
    {
        _lines.Clear();
        (Width, Height, HasCutWord) = (0, 0, false);
        int start = 0, lastGood = -1, lastPossible = -1, before = -1;
        float x = 0;
        for (int i = 0; i < units.Length; i++)
        {
            ref readonly var unit = ref units[i];
            if (unit.Kind == UnitKind.Markup)
                continue;
            if (unit.Kind == UnitKind.NewLine)
            {
                Add(units, start, i, emptyHeight);
                (start, x, lastGood, lastPossible, before) = (i + 1, 0, -1, -1, -1);
                continue;
            }
            if (before >= 0)
            {
                bool isBox = unit.Kind == UnitKind.Box || units[before].Kind == UnitKind.Box;
                if (isBox || LineBreaks.IsGood(text[before], text[i]))
                    lastGood = i;
                if (isBox || LineBreaks.IsPossible(text[before], text[i]))
                    lastPossible = i;
            }
            if (unit.Kind != UnitKind.Space && x + unit.Advance > width + .01f && Math.Max(lastGood, lastPossible) > start)
            {
                int end = lastGood > start ? lastGood : lastPossible;
                HasCutWord |= end != lastGood;
                Add(units, start, end, emptyHeight);
                (start, x, lastGood, lastPossible) = (end, 0, -1, -1);
                for (int n = end; n < i; n++)
                    x += units[n].Advance;
            }
            x += unit.Advance;
            before = i;
        }
        Add(units, start, units.Length, emptyHeight);
    }

    private void Add(ReadOnlySpan<TextUnit> units, int start, int end, float emptyHeight)
    {
        float x = 0, width = 0, height = 0;
        for (int i = start; i < end; i++)
        {
            ref readonly var unit = ref units[i];
            if (unit.Kind == UnitKind.Markup)
                continue;
            x += unit.Advance;
            if (unit.Kind != UnitKind.Space)
                width = x;
            height = Math.Max(height, unit.LineHeight);
        }
        _lines.Add(new TextLine(start, end, width, height > 0 ? height : emptyHeight));
        Width = Math.Max(Width, width);
        Height += _lines[^1].Height;
    }
}
