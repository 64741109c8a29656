using System.Diagnostics;
using System.Globalization;
using Snoutkin.Content;

namespace Snoutkin.Benchmark;

/// <summary>
/// The whole game in a process of its own, so that its start counts from nothing. The picture is handed over and not painted:
/// what remains is the work of the game itself.
/// </summary>
internal static class GameMeasurement
{
    private static readonly Dictionary<string, (string What, string Unit, double Limit)> Figures = new()
    {
        [GamePlay.Start] = ("start until the login window", "s", 1.5),
        [GamePlay.Frame] = ("frame of the main screen with a turning wheel, median", "ms", 1),
        [GamePlay.Garbage] = ("garbage in a quiet frame of the main screen, median", "B", 0),
        [GamePlay.Memory] = ("peak memory with the servers in the process", "MB", 450),
    };

    public static Task Run(Report report) => Play(report, GamePlay.Argument, Figures);

    /// <summary>Starts a play and adds each line of two words that has a figure; all others are notes.</summary>
    public static async Task Play(Report report, string play, Dictionary<string, (string What, string Unit, double Limit)> figures)
    {
        ContentBuilder.Build(Folders.Content, Folders.Output);
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        // Started by "dotnet", this program is only its first argument.
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Add(typeof(GameMeasurement).Assembly.Location);
        start.ArgumentList.Add(play);
        start.Environment["GALLIUM_NOOP"] = "1";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        using var game = Process.Start(start)!;
        var seen = new HashSet<string>();
        while (await game.StandardOutput.ReadLineAsync() is { } line)
        {
            string[] words = line.Split(' ');
            if (words.Length == 2 && figures.TryGetValue(words[0], out var figure) && seen.Add(words[0]))
                report.Add(figure.What, double.Parse(words[1], CultureInfo.InvariantCulture), figure.Unit, figure.Limit);
            else
                Report.Note(line);
        }
        await game.WaitForExitAsync();
        foreach (var (_, figure) in figures.Where(f => !seen.Contains(f.Key)))
            report.Add(figure.What + ": not reached", double.PositiveInfinity, figure.Unit, figure.Limit);
    }
}
