/*
 * Gives the figures that HourPlay prints their wording, unit and limit, and has GameMeasurement
 * start that play in a process of its own. The keys must be the names HourPlay prints: a line with
 * another name is only noted, and a key that never comes is reported as infinite, as happens when
 * a road fails.
 */
namespace Snoutkin.Benchmark;

/// <summary>What an hour of play leaves behind, and where its picture stands still.</summary>
internal static class HourMeasurement
{
    private const double LongestFrame = 33;

    private static readonly Dictionary<string, (string What, string Unit, double Limit)> Figures = new()
    {
        [HourPlay.Login] = ("worst frame from the login window to the main screen", "ms", LongestFrame),
        [HourPlay.Spin] = ("worst frame of a spin", "ms", LongestFrame),
        [HourPlay.Views] = ("worst frame between wheel, island and map", "ms", LongestFrame),
        [HourPlay.Box] = ("worst frame of a reward box", "ms", LongestFrame),
        [HourPlay.Attack] = ("worst frame of an attack", "ms", LongestFrame),
        [HourPlay.Raid] = ("worst frame of a raid", "ms", LongestFrame),
        [HourPlay.Held] = ("pictures that waited for their parts", "", 0),
        [HourPlay.Windows] = ("worst frame of any window that opens", "ms", LongestFrame),
        [HourPlay.Memory] = ("peak memory of an hour with every window twice", "MB", 450),
        [HourPlay.Growth] = ("growth in its second half", "MB", 20),
    };

    public static Task Run(Report report) => GameMeasurement.Play(report, HourPlay.Argument, Figures);
}
