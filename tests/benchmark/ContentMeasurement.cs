/*
 * Builds the content twice in a row and reports only the second build's own time, since the first
 * leaves it nothing changed.
 */
using Snoutkin.Content;

namespace Snoutkin.Benchmark;

/// <summary>What a developer waits for at every start.</summary>
internal static class ContentMeasurement
{
    public static Task Run(Report report)
    {
        ContentBuilder.Build(Folders.Content, Folders.Output);
        var again = ContentBuilder.Build(Folders.Content, Folders.Output);
        report.Add("build of unchanged content", again.Time.TotalSeconds, "s", 1);
        return Task.CompletedTask;
    }
}
