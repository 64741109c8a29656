/*
 * Keeps track of the style in force while a text is read from left to right, and measures the
 * boxes of quad tags. Reset has to come first, since it puts the basic style at place 0. After
 * that Read takes one tag at a time and changes the stack of open tags, whose top gives Current.
 * Styles only grows until the next Reset, so a number taken from Current stays good until then.
 */
using System.Globalization;

namespace Snoutkin.Engine;

/// <summary>How a stretch of letters looks, as the tags around it say.</summary>
internal readonly record struct LetterStyle(float Size, bool Bold, Color? Color);

internal enum UnitKind : byte { Letter, Space, NewLine, Markup, Box }

/// <summary>
/// Reads the tags of a text: size, color, b, i, material (which only marks places for others) and quad (an empty box in
/// the line). Anything else in angle brackets is plain text.
/// </summary>
internal sealed class Markup
{
    private static readonly string[] TagNames = ["material", "color", "size", "i", "b"];

    /// <summary>
    /// Looked up with a span as key, which this comparer allows; with one that does not,
    /// GetAlternateLookup throws.
    /// </summary>
    private static readonly Dictionary<string, Color> ColorNames = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White, ["black"] = Color.Black, ["red"] = new(1, 0, 0), ["green"] = new(0, .5f, 0), ["blue"] = new(0, 0, 1),
        ["yellow"] = new(1, 1, 0), ["orange"] = new(1, .65f, 0), ["purple"] = new(.5f, 0, .5f), ["cyan"] = new(0, 1, 1),
        ["magenta"] = new(1, 0, 1), ["grey"] = new(.5f, .5f, .5f), ["brown"] = new(.65f, .16f, .16f), ["lime"] = new(0, 1, 0),
    };

    /// <summary>
    /// Style is a place in Styles, so popping a tag brings back the look of the one around it.
    /// </summary>
    private readonly Stack<(string Name, int Style)> _open = new();

    public List<LetterStyle> Styles { get; } = [];

    public void Reset(in LetterStyle basic)
    {
        _open.Clear();
        Styles.Clear();
        Styles.Add(basic);
    }

    public int Current => _open.TryPeek(out var top) ? top.Style : 0;

    /// <summary>Takes the tag that begins at an angle bracket.</summary>
    /// <param name="box">The size of the box for a quad tag.</param>
    /// <returns>The tag's length; 0 when it is none.</returns>
    public int Read(ReadOnlySpan<char> text, out Vec2? box)
    {
        box = null;
        int end = text.IndexOf('>');
        // Nothing closes the bracket, or nothing stands inside it.
        if (end < 2)
            return 0;
        var tag = text[1..end];
        if (IsNamed(tag, "quad"))
        {
            box = BoxOf(tag);
            return end + 1;
        }
        bool closes = tag[0] == '/';
        if (closes)
            tag = tag[1..];
        foreach (var name in TagNames)
        {
            if (!IsNamed(tag, name))
                continue;
            if (closes)
                Close(name);
            else
                Open(name, tag[name.Length..].TrimStart('=').Trim('"'));
            return end + 1;
        }
        return 0;
    }

    /// <summary>
    /// The sign after the name must end it: "bold" is not taken for b.
    /// </summary>
    private static bool IsNamed(ReadOnlySpan<char> tag, string name) =>
        tag.StartsWith(name) && (tag.Length == name.Length || tag[name.Length] is '=' or ' ' or '/');

    /// <summary>
    /// Pushes even when the value cannot be read or the tag changes no style, as with i and
    /// material, so that the closing tag finds its own entry to pop.
    /// </summary>
    private void Open(string name, ReadOnlySpan<char> value)
    {
        var style = Styles[Current];
        if (name == "b")
            style = style with { Bold = true };
        else if (name == "size" && float.TryParse(value, CultureInfo.InvariantCulture, out float size) && size is > 0 and < 1000)
            style = style with { Size = size };
        else if (name == "color" && ColorOf(value) is { } color)
            style = style with { Color = color };
        // Equal styles share a number: two bold words in a plain text both get 1.
        int known = Styles.IndexOf(style);
        if (known < 0)
            Styles.Add(style);
        _open.Push((name, known < 0 ? Styles.Count - 1 : known));
    }

    /// <summary>
    /// Only the innermost tag can be closed. If i was opened inside b, a closing b changes nothing,
    /// though Read still takes it out of the text.
    /// </summary>
    private void Close(string name)
    {
        if (_open.TryPeek(out var top) && top.Name == name)
            _open.Pop();
    }

    internal static Color? ColorOf(ReadOnlySpan<char> value)
    {
        if (ColorNames.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(value, out var named))
            return named;
        return Color.TryParse(value.ToString(), out var color) ? color : null;
    }

    /// <summary>
    /// "quad size=20 width=2" gives a box of 40 by 20.
    /// </summary>
    private static Vec2 BoxOf(ReadOnlySpan<char> tag)
    {
        float size = Number(tag, " size=", 1);
        return new Vec2(size * Number(tag, " width=", 1), size * Number(tag, " height=", 1));
    }

    /// <summary>
    /// The space in the key makes it match only where an attribute begins. A value that is missing,
    /// unreadable or out of range gives the fallback.
    /// </summary>
    private static float Number(ReadOnlySpan<char> tag, string key, float otherwise)
    {
        int at = tag.IndexOf(key);
        if (at < 0)
            return otherwise;
        var value = tag[(at + key.Length)..].TrimEnd('/');
        int end = value.IndexOf(' ');
        return float.TryParse(end < 0 ? value : value[..end], CultureInfo.InvariantCulture, out float number) && number is >= 0 and < 10000 ? number : otherwise;
    }
}
