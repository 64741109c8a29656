using System.Diagnostics;
using Snoutkin.Content;

namespace Snoutkin.Benchmark;

/// <summary>What somebody waits for who has just cloned the repository, and what a player downloads. Only what is committed counts.</summary>
internal static class FreshMeasurement
{
    private const int LongestWait = 40;

    public static async Task Run(Report report)
    {
        string folder = Directory.CreateTempSubdirectory("snoutkin-fresh-").FullName, clone = Path.Combine(folder, "clone"), steps = Path.Combine(folder, "steps.txt");
        await File.WriteAllTextAsync(steps, "see BtnGuest");
        var watch = Stopwatch.StartNew();
        if (await Run(folder, "git", "clone", "--quiet", Folders.Repository, clone)
            && await Run(clone, "dotnet", "run", "--project", "src/desktop", "--", "--data", Path.Combine(folder, "data"), "--play", steps, "--frames", "1"))
            report.Add("from the clone to the login window", watch.Elapsed.TotalSeconds, "s", LongestWait);
        else
            report.Add("from the clone to the login window: not reached", double.PositiveInfinity, "s", LongestWait);
        foreach (string system in (string[])["linux-x64", "win-x64", "osx-arm64"])
            report.Add($"archive for players, {system}", await Run(clone, "dotnet", "publish", "src/desktop", "-c", "Release", "-r", system)
                ? new FileInfo(Path.Combine(clone, "artifacts", "publish", $"Snoutkin-{system}.zip")).Length / 1e6 : double.PositiveInfinity, "MB", 100);
        Directory.Delete(folder, recursive: true);
    }

    private static async Task<bool> Run(string folder, string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { WorkingDirectory = folder, RedirectStandardOutput = true };
        (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
        using var process = Process.Start(start)!;
        await process.StandardOutput.ReadToEndAsync();
        await process.WaitForExitAsync();
        return process.ExitCode == 0;
    }
}
