/*
 * Clones the repository twice into one temporary folder and starts the desktop program from each
 * clone. The first start is only noted, even when it fails; the second is held to a limit, and its
 * clone then publishes the archives whose sizes are reported. Each outside program goes through
 * Run, whose exit code decides: a failure becomes an infinite figure, which is beyond any limit.
 */
using System.Diagnostics;
using Snoutkin.Content;

namespace Snoutkin.Benchmark;

/// <summary>What somebody waits for who has just cloned the repository, and what a player downloads. Only what is committed counts.</summary>
internal static class FreshMeasurement
{
    private const int LongestWait = 40;
    private const string Steps = "steps.txt";

    public static async Task Run(Report report)
    {
        string folder = Directory.CreateTempSubdirectory("snoutkin-fresh-").FullName, clone = Path.Combine(folder, "clone");
        await File.WriteAllTextAsync(Path.Combine(folder, Steps), "see BtnGuest");
        // A cold compiler takes up to 15 s more; developers have a warm one.
        Report.Note($"from the clone to the login window, when the compiler may be cold: {await Start(folder, "first"):0} s");
        report.Add("from the clone to the login window", await Start(folder, clone), "s", LongestWait);
        foreach (string system in (string[])["linux-x64", "win-x64", "osx-arm64"])
            report.Add($"archive for players, {system}", await Run(clone, "dotnet", "publish", "src/desktop", "-c", "Release", "-r", system)
                ? new FileInfo(Path.Combine(clone, "artifacts", "publish", $"Snoutkin-{system}.zip")).Length / 1e6 : double.PositiveInfinity, "MB", 100);
        Directory.Delete(folder, recursive: true);
    }

    /// <returns>Seconds; infinite when the window was not reached.</returns>
    private static async Task<double> Start(string folder, string clone)
    {
        // The clock covers cloning, building and the play together. "first" is taken relative to
        // the folder, while a full path passes through Path.Combine unchanged.
        var watch = Stopwatch.StartNew();
        return await Run(folder, "git", "clone", "--quiet", Folders.Repository, clone)
            && await Run(Path.Combine(folder, clone), "dotnet", "run", "--project", "src/desktop", "--", "--data", Path.Combine(folder, "data"), "--play", Path.Combine(folder, Steps), "--frames", "1")
            ? watch.Elapsed.TotalSeconds : double.PositiveInfinity;
    }

    private static async Task<bool> Run(string folder, string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { WorkingDirectory = folder, RedirectStandardOutput = true };
        (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
        using var process = Process.Start(start)!;
        // Output is read to its end before the wait: a child with a full pipe would stop writing
        // and never exit.
        await process.StandardOutput.ReadToEndAsync();
        await process.WaitForExitAsync();
        return process.ExitCode == 0;
    }
}
