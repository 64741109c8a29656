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
        using var alone = WaitForOthers(Path.Combine(outputFolder, "lock"));
        var files = Scan(contentFolder);
        string PackageState() => files.Exists(f => f.Kind is SourceKind.Font or SourceKind.Sound) ? NpmPackages.StateOf(contentFolder) : "";
        string stampFile = Path.Combine(outputFolder, StampName), stamp = Stamp(files);
        if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp + PackageState())
            return new ContentResult(true, 0, 0, watch.Elapsed);
        var run = new BuildRun(contentFolder, outputFolder, files, isForPlayers, log ?? (static _ => { }));
        var (bundles, built) = run.Build();
        // The stamp comes last: a build that was stopped half-way is taken up again.
        SafeFile.Write(stampFile, stamp + PackageState());
        return new ContentResult(false, bundles, built, watch.Elapsed);
    }

    private static List<SourceFile> Scan(string folder)
    {
        if (!Directory.Exists(folder))
            throw new ContentException(folder, 0, "there is no content folder");
        var files = new List<SourceFile>();
        foreach (string top in Directory.EnumerateFileSystemEntries(folder))
        {
            // The program reads its texts itself.
            if (Path.GetFileName(top) is "node_modules" or "Localization")
                continue;
            var found = Directory.Exists(top) ? Directory.EnumerateFiles(top, "*", SearchOption.AllDirectories) : [top];
            files.AddRange(found.Select(f => new SourceFile(folder, Path.GetRelativePath(folder, f).Replace('\\', '/'))));
        }
        files.Sort((a, b) => string.CompareOrdinal(a.Path, b.Path));
        return files;
    }

    /// <summary>Everything the result depends on: the files as the disk tells them, and the code.</summary>
    private static string Stamp(List<SourceFile> files)
    {
        var lines = files.Select(f => new FileInfo(f.FullPath)).Select(i => $"{i.FullName}|{i.Length}|{i.LastWriteTimeUtc.Ticks}");
        return string.Join('\n', lines.Append(typeof(ContentBuilder).Module.ModuleVersionId.ToString()).Concat(ComponentTypes.Versions)) + "\n";
    }

    /// <summary>Tests and the program may want the same content at the same time: one builds, the others wait.</summary>
    private static FileStream WaitForOthers(string file)
    {
        FileStream? mine = null;
        bool TryTake()
        {
            try
            {
                mine = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                // Somebody else holds it.
            }
            return mine != null;
        }
        return SpinWait.SpinUntil(TryTake, TimeSpan.FromMinutes(15)) ? mine!
            : throw new ContentException(file, 0, "another build has not ended for a quarter of an hour");
    }
}
