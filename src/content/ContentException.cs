namespace Snoutkin.Content;

/// <summary>Sources that cannot be built, each with file, line and reason.</summary>
public sealed class ContentException(IReadOnlyCollection<SourceProblem> problems)
    : Exception(string.Join(Environment.NewLine, problems.OrderBy(p => p.File, StringComparer.Ordinal).ThenBy(p => p.Line)))
{
    public IReadOnlyCollection<SourceProblem> Problems { get; } = problems;

    public ContentException(string file, int line, string reason) : this([new SourceProblem(file, line, reason)]) { }
}
