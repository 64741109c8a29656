using System.Diagnostics;
using System.Reflection;

namespace Snoutkin.Content;

/// <summary>What a build did.</summary>
public sealed record ContentResult(bool WasCurrent, int Bundles, int Built, TimeSpan Time);

/// <summary>
/// Turns the content folder into what the program ships with ("shipped") and what the content server offers ("server").
/// What has not changed is left alone; after a fault the last good result stays.
/// </summary>
public static class ContentBuilder
{
    private const string StampName = "stamp.txt";

    /// <summary>Builds what is missing or out of date. Throws a <see cref="ContentException"/> for broken sources.</summary>
    /// <param name="isForPlayers">Makes files that are small instead of quickly made.</param>
    public static ContentResult Build(string contentFolder, string outputFolder, Action<string>? log = null, bool isForPlayers = false)
    {
        var watch = Stopwatch.StartNew();
        contentFolder = Path.GetFullPath(contentFolder);
        outputFolder = Path.GetFullPath(outputFolder);
        Directory.CreateDirectory(outputFolder);
        ComponentTypes.Register(Assembly.Load("Snoutkin.Client"), "Snoutkin.Client");
        // Tests and the program may want the same content at the same time: one builds, the others wait.
        using var turn = Turn.WaitFor(Path.Combine(outputFolder, "lock"));
        var files = Sources.Scan(contentFolder);
        string stamp = Stamp(files);
        if (IsCurrent(contentFolder, outputFolder, files, stamp))
            return new ContentResult(true, 0, 0, watch.Elapsed);
        var run = new BuildRun(contentFolder, outputFolder, new Sources(files), isForPlayers, log ?? (static _ => { }));
        run.Read();
        var (bundles, built) = run.Write();
        // The stamp comes last: a build that was stopped half-way is taken up again.
        SafeFile.Write(Path.Combine(outputFolder, StampName), stamp + PackageState(contentFolder, files));
        return new ContentResult(false, bundles, built, watch.Elapsed);
    }

    /// <summary>Whether there is nothing to build. Whoever builds right now is not waited for.</summary>
    public static bool IsCurrent(string contentFolder, string outputFolder)
    {
        ComponentTypes.Register(Assembly.Load("Snoutkin.Client"), "Snoutkin.Client");
        var files = Sources.Scan(contentFolder);
        return IsCurrent(contentFolder, outputFolder, files, Stamp(files));
    }

    private static bool IsCurrent(string contentFolder, string outputFolder, List<SourceFile> files, string stamp) =>
        Path.Combine(outputFolder, StampName) is var file && File.Exists(file) && File.ReadAllText(file) == stamp + PackageState(contentFolder, files);

    private static string PackageState(string contentFolder, List<SourceFile> files) =>
        files.Exists(f => f.Kind is SourceKind.Font or SourceKind.Sound) ? NpmPackages.StateOf(contentFolder) : "";

    /// <summary>Everything the result depends on: the files as the disk tells them, and the code.</summary>
    private static string Stamp(List<SourceFile> files)
    {
        var lines = files.Select(f => new FileInfo(f.FullPath)).Select(i => $"{i.FullName}|{i.Length}|{i.LastWriteTimeUtc.Ticks}");
        return string.Join('\n', lines.Concat([typeof(ContentBuilder).Module.ModuleVersionId.ToString()]).Concat(ComponentTypes.Versions)) + "\n";
    }
}
