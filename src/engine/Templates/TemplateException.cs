namespace Snoutkin.Engine;

/// <summary>Something wrong in a source file that people write, with its place.</summary>
public readonly record struct SourceProblem(string File, int Line, string Reason)
{
    public override string ToString() => Line > 0 ? $"{File}({Line}): {Reason}" : $"{File}: {Reason}";
}

/// <summary>A template cannot be used; every fault found is listed.</summary>
public sealed class TemplateException(IReadOnlyList<SourceProblem> problems)
    : Exception(string.Join(Environment.NewLine, problems))
{
    public IReadOnlyList<SourceProblem> Problems { get; } = problems;
}
