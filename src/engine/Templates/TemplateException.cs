namespace Snoutkin.Engine;

/// <summary>A template cannot be used; every fault found is listed.</summary>
public sealed class TemplateException(IReadOnlyList<SourceProblem> problems)
    : Exception(string.Join(Environment.NewLine, problems))
{
    public IReadOnlyList<SourceProblem> Problems { get; } = problems;
}
