/*
 * Fits shaped units into lines of a given width and sums up the size of the whole. Break walks the
 * units once, remembers the latest places where a line may end, and hands each full line to Add,
 * which measures it. AddLast closes a paragraph and may first move the break before its last line.
 * One index serves both text and units, so the two must run in step.
 */
using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>Units from <paramref name="Start"/> to before <paramref name="End"/>.</summary>
internal readonly record struct TextLine(int Start, int End, float Width, float Height);

/// <summary>Parts shaped units into lines and measures them.</summary>
internal sealed class TextLines
{
    private readonly List<TextLine> _lines = [];

    /// <summary>
    /// A view of the list's own storage: take it again after each Break, which clears and refills
    /// the list.
    /// </summary>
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
        int start = 0, lastGood = -1, lastPossible = -1, before = -1, paragraph = 0;
        float x = 0;
        for (int i = 0; i < units.Length; i++)
        {
            ref readonly var unit = ref units[i];
            if (unit.Kind == UnitKind.Markup)
                continue;
            if (unit.Kind == UnitKind.NewLine)
            {
                AddLast(text, units, start, i, emptyHeight, paragraph);
                (start, x, lastGood, lastPossible, before, paragraph) = (i + 1, 0, -1, -1, -1, _lines.Count);
                continue;
            }
            // Markup never becomes before, so the pair tested is the two units that meet once
            // markup is left out.
            if (before >= 0)
            {
                bool isBox = unit.Kind == UnitKind.Box || units[before].Kind == UnitKind.Box;
                if (isBox || LineBreaks.IsGood(text[before], text[i]))
                    lastGood = i;
                if (isBox || LineBreaks.IsPossible(text[before], text[i]))
                    lastPossible = i;
            }
            // A space may hang over the edge, and .01 absorbs rounding in the summed advances.
            // With no break after start the unit stays, and the line grows wider than its room.
            if (unit.Kind != UnitKind.Space && x + unit.Advance > width + .01f && Math.Max(lastGood, lastPossible) > start)
            {
                // A good break wins over a later possible one: with good at 3 and possible at 5,
                // the line ends at 3.
                int end = lastGood > start ? lastGood : lastPossible;
                HasCutWord |= end != lastGood;
                Add(units, start, end, emptyHeight);
                (start, x, lastGood, lastPossible) = (end, 0, -1, -1);
                // Units from the break up to i already stand on the new line, so their advances
                // count again.
                for (int n = end; n < i; n++)
                    x += units[n].Advance;
            }
            x += unit.Advance;
            before = i;
        }
        // Runs for empty text and after a final newline too, which gives an empty line of
        // emptyHeight.
        AddLast(text, units, start, units.Length, emptyHeight, paragraph);
    }

    /// <summary>A single Chinese sign is no line: the one before it comes along.</summary>
    /// <param name="paragraph">The number of the paragraph's first line.</param>
    private void AddLast(string text, ReadOnlySpan<TextUnit> units, int start, int end, float emptyHeight, int paragraph)
    {
        // Only a paragraph that has already wrapped has a line to borrow from.
        if (_lines.Count > paragraph && LineBreaks.IsSingleSign(text.AsSpan(start, end - start)))
        {
            var before = _lines[^1];
            int earlier = start - 1;
            while (earlier > before.Start && !LineBreaks.IsGood(text[earlier - 1], text[earlier]))
                earlier--;
            // At before.Start no good break was found, and borrowing would empty the line before,
            // so both stay as they are.
            if (earlier > before.Start)
            {
                _lines.RemoveAt(_lines.Count - 1);
                Height -= before.Height;
                Add(units, before.Start, earlier, emptyHeight);
                start = earlier;
            }
        }
        Add(units, start, end, emptyHeight);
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
            // Inner spaces count, trailing ones do not: advances 10, space 4, 10, space 4 give a
            // width of 24.
            if (unit.Kind != UnitKind.Space)
                width = x;
            height = Math.Max(height, unit.LineHeight);
        }
        _lines.Add(new TextLine(start, end, width, height > 0 ? height : emptyHeight));
        Width = Math.Max(Width, width);
        Height += _lines[^1].Height;
    }
}
