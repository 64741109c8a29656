using System.Globalization;
using System.Text;

namespace Snoutkin.Engine;

/// <summary>A text with a caret and a selection, changed by typing. It knows neither keys nor pictures.</summary>
public sealed class TextEditor
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; where the caret is when nothing is selected.</summary>
    public int Anchor { get; private set; }
    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;
    public string Selected => Text[Start..End];

    /// <summary>The longest text in UTF-16 units; 0 for no limit.</summary>
    public int Limit { get; set; }
    public bool IsMultiLine { get; set; }

    /// <summary>Exchanges everything. The caret stays where it can.</summary>
    public void SetText(string text)
    {
        Text = Cut(Clean(text), Limit > 0 ? Limit : int.MaxValue);
        Caret = Math.Min(Caret, Text.Length);
        Anchor = Math.Min(Anchor, Text.Length);
    }

    /// <summary>Puts letters in place of the selection, as many as the limit allows.</summary>
    public void Insert(string typed)
    {
        int room = Limit > 0 ? Limit - (Text.Length - (End - Start)) : int.MaxValue;
        string added = Cut(Clean(typed), Math.Max(0, room));
        int start = Start;
        Text = string.Concat(Text.AsSpan(0, start), added, Text.AsSpan(End));
        Caret = Anchor = start + added.Length;
    }

    public void Delete(bool backwards, bool wholeWord)
    {
        if (!HasSelection)
            Anchor = Step(backwards ? -1 : 1, wholeWord);
        Insert("");
    }

    /// <summary>Moves the caret by one visible letter or one word.</summary>
    public void Move(int direction, bool wholeWord, bool select)
    {
        if (HasSelection && !select && !wholeWord)
            MoveTo(direction < 0 ? Start : End, false);
        else
            MoveTo(Step(direction, wholeWord), select);
    }

    public void MoveTo(int index, bool select)
    {
        Caret = Math.Clamp(index, 0, Text.Length);
        if (!select)
            Anchor = Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    private int Step(int direction, bool wholeWord)
    {
        int at = NextLetter(Caret, direction);
        while (wholeWord && at > 0 && at < Text.Length && !(char.IsWhiteSpace(Text[at - 1]) && !char.IsWhiteSpace(Text[at])))
            at = NextLetter(at, direction);
        return at;
    }

    /// <summary>A letter with its accents, and any pair of units, is never parted.</summary>
    private int NextLetter(int from, int direction)
    {
        if (direction > 0)
            return from < Text.Length ? from + StringInfo.GetNextTextElementLength(Text, from) : from;
        int before = 0;
        for (int at = 0; at < from; at += StringInfo.GetNextTextElementLength(Text, at))
            before = at;
        return before;
    }

    private string Clean(string text)
    {
        var kept = new StringBuilder(text.Length);
        foreach (char c in text)
        {
            if (c == '\n' && IsMultiLine || !char.IsControl(c))
                kept.Append(c);
            else if (c is '\n' or '\t')
                kept.Append(' ');
        }
        return kept.ToString();
    }

    private static string Cut(string text, int most)
    {
        if (text.Length <= most)
            return text;
        int at = 0;
        while (at < text.Length && at + StringInfo.GetNextTextElementLength(text, at) is var next && next <= most)
            at = next;
        return text[..at];
    }
}
