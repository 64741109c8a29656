using System.Xml;
using System.Xml.Linq;

namespace Snoutkin.Engine;

/// <summary>Where an element was written: blocks and styles bring theirs along. A fault in a block is mostly made by its user.</summary>
public sealed record SourcePlace(string Path, int LineNumber, SourcePlace? User = null)
{
    public static SourcePlace Of(XElement element, string file, SourcePlace? user = null) =>
        element.Annotation<SourcePlace>() ?? new SourcePlace(file, element is IXmlLineInfo info && info.HasLineInfo() ? info.LineNumber : 0, user);

    public static int Line(XElement element) => Of(element, "").LineNumber;

    public SourceProblem Problem(string reason) => new(Path, LineNumber, User == null ? reason : $"{reason} (used by {User.Path}, line {User.LineNumber})");
}

/// <summary>Something wrong in a source file that people write, with its place.</summary>
public readonly record struct SourceProblem(string File, int Line, string Reason)
{
    public override string ToString() => Line > 0 ? $"{File}({Line}): {Reason}" : $"{File}: {Reason}";
}
