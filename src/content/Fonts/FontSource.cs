using System.Diagnostics;

namespace Snoutkin.Content;

/// <summary>
/// Fonts come from npm packages, as no font file is kept with the sources. A .font file has a line for each place to look:
/// a file of a package, then names of files that computers often have.
/// </summary>
internal sealed class FontSource(string contentFolder, Action<string> log)
{
    private static readonly string[] SystemFolders =
    [
        "/usr/share/fonts", "/usr/local/share/fonts", "/Library/Fonts", "/System/Library/Fonts",
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".local/share/fonts"),
    ];

    private readonly string _packages = Path.Combine(contentFolder, "node_modules");
    private readonly Lock _installing = new();
    private bool _isInstalled;

    /// <summary>
    /// Another answer means that better fonts may be found, and they are built again. Where npm is there but has brought
    /// nothing, as without a network, the answer never stays the same.
    /// </summary>
    public static string StateOf(string contentFolder) =>
        Directory.Exists(Path.Combine(contentFolder, "node_modules")) ? "packages" : HasNpm ? Guid.NewGuid().ToString() : "no npm";

    private static string Npm => OperatingSystem.IsWindows() ? "npm.cmd" : "npm";

    private static bool HasNpm => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(f => File.Exists(Path.Combine(f, Npm)));

    public string State => StateOf(contentFolder);

    /// <returns>None when the font is nowhere; the game then shows what the other fonts have.</returns>
    public byte[]? Read(SourceFile file)
    {
        var lines = File.ReadAllLines(file.FullPath).Select(l => l.Trim()).Where(l => l.Length > 0).ToList();
        if (lines.Count == 0)
            throw new ContentException(file.Path, 1, "names no font");
        string packaged = Path.Combine(_packages, lines[0]);
        if (!File.Exists(packaged))
            Install();
        if (File.Exists(packaged))
            return File.ReadAllBytes(packaged);
        foreach (string name in lines.Skip(1))
        {
            if (FindInSystem(name) is not { } found)
                continue;
            log($"{file.AssetPath}: taken from {found}, as the font package is not there");
            return File.ReadAllBytes(found);
        }
        log($"{file.AssetPath} is left out: {lines[0]} could not be fetched with npm, and the system has none of {string.Join(", ", lines.Skip(1))}");
        return null;
    }

    private void Install()
    {
        lock (_installing)
        {
            if (_isInstalled)
                return;
            _isInstalled = true;
            log("fetching the font packages");
            try
            {
                using var process = Process.Start(new ProcessStartInfo(Npm, ["ci", "--ignore-scripts", "--fetch-retries=0"])
                {
                    WorkingDirectory = contentFolder,
                    RedirectStandardOutput = true,
                    RedirectStandardError = true,
                })!;
                process.OutputDataReceived += static (_, _) => { };
                process.BeginOutputReadLine();
                string errors = process.StandardError.ReadToEnd();
                process.WaitForExit();
                if (process.ExitCode != 0)
                    log($"npm could not fetch the fonts: {errors.Split('\n')[0]}");
            }
            catch (Exception e) when (e is System.ComponentModel.Win32Exception or IOException)
            {
                log($"npm is not there ({e.Message}): fonts are taken from the system");
            }
        }
    }

    private static string? FindInSystem(string name)
    {
        var all = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true, MatchCasing = MatchCasing.CaseInsensitive };
        return SystemFolders.Where(Directory.Exists).SelectMany(f => Directory.EnumerateFiles(f, name, all)).Order(StringComparer.Ordinal).FirstOrDefault();
    }
}
