/*
 * Plays the game itself when the only argument is that of GamePlay or HourPlay, as in the
 * processes GameMeasurement starts; otherwise runs the measurements whose names contain an
 * argument, or all without one.
 */
using Snoutkin.Benchmark;

// dotnet run -c Release --project tests/benchmark [part of a name]
(string Name, Func<Report, Task> Run)[] measurements =
[
    ("content", ContentMeasurement.Run),
    ("network", NetworkMeasurement.Run),
    ("game", GameMeasurement.Run),
    ("fresh", FreshMeasurement.Run),
    ("hour", HourMeasurement.Run),
];
if (args is [GamePlay.Argument])
    return await GamePlay.Run();
if (args is [HourPlay.Argument])
    return HourPlay.Run();
var report = new Report();
foreach (var (name, run) in measurements)
    if (args.Length == 0 || args.Any(name.Contains))
        await run(report);
return report.IsWithinLimits ? 0 : 1;
