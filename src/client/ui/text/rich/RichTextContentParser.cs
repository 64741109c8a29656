/*
 * Walks through the material tags of a text with a stack: an opening tag is pushed, and a closing
 * tag pops the latest one and gives it its end. Tags therefore come out in the order in which they
 * close. RichText.GetVertexOfString turns text positions into corner indexes, so the text must be
 * the one the mesh was built from.
 */
using System.Text.RegularExpressions;

namespace Snoutkin.Client;

/// <summary>Finds the underlines in a text. Opening and closing tags pair like brackets.</summary>
public sealed partial class RichTextContentParser
{
    public const string EndStr = "</material>";

    private readonly Stack<ContentSingleParser> _tagParserStack = new();
    private readonly List<RichTextTag> _tagList = [];

    [GeneratedRegex("</*material[^>]*>")]
    private static partial Regex s_regex { get; }

    /// <param name="tags">Good until the next call.</param>
    public void Parse(string richText, out List<RichTextTag> tags)
    {
        tags = _tagList;
        _tagParserStack.Clear();
        _tagList.Clear();
        if (!richText.Contains("material", StringComparison.Ordinal))
            return;
        foreach (Match match in s_regex.Matches(richText))
        {
            // Materials other than underline are pushed as well, so that their closing tag does
            // not end an underline around them.
            if (match.Value != EndStr)
            {
                int start = match.Index + match.Length;
                _tagParserStack.Push(new ContentSingleParser(match.Value, start, RichText.GetVertexOfString(start, richText)));
                continue;
            }
            // A closing tag with nothing open is passed over, and an opening tag that is never
            // closed yields nothing.
            if (!_tagParserStack.TryPop(out var open))
                continue;
            // The end is the last character itself: in "<material=underline>ab</material>" start
            // is 20, end is 21, and the corners are 0 and 4. An empty pair has its end before its
            // start and is dropped below.
            open.end = match.Index - 1;
            open.endVertex = RichText.GetVertexOfString(open.end, richText);
            if (open.end >= open.start && open.Parse() is { } tag)
                _tagList.Add(tag);
        }
    }
}

/// <summary>An opening tag that waits for its closing one.</summary>
public sealed partial class ContentSingleParser(string content, int start, int startVertex)
{
    private const string Underline = "underline";

    public int start = start;
    public int end;
    public int endVertex;

    [GeneratedRegex(@"<material=([^>\s]+)([^>]*)>")]
    private static partial Regex s_tagRegex { get; }

    /// <summary>
    /// Also reads the parameters of quads. A value runs to the next white space, so it cannot
    /// contain a space.
    /// </summary>
    [GeneratedRegex(@"(\w+)=([^\s]+)")]
    internal static partial Regex s_paramRegex { get; }

    /// <summary>
    /// Needs end and endVertex to be set first. Markup that does not match gives null, just as
    /// another material does.
    /// </summary>
    public RichTextTag? Parse()
    {
        var match = s_tagRegex.Match(content);
        if (match.Groups[1].Value != Underline)
            return null;
        var tag = new RichTextUnderlineTag { startIndex = start, endIndex = end, startVertex = startVertex, endVertex = endVertex };
        foreach (Match parameter in s_paramRegex.Matches(match.Groups[2].Value))
            tag.SetValue(parameter.Groups[1].Value, parameter.Groups[2].Value);
        return tag;
    }
}
