namespace Snoutkin.Benchmark;

internal static class GameMeasurement
{
    public static Task Run(Report report) => Task.CompletedTask;
}
