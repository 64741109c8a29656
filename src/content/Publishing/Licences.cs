using System.Text.Json;

namespace Snoutkin.Content;

/// <summary>Every package that is passed on with the game brings its licence.</summary>
internal static class Licences
{
    private static readonly string[] s_files = ["*LICENSE*", "*NOTICES*", "*.nuspec"], s_ofContent = ["LICENSE_FONT", "*Lite.copyright"];

    /// <param name="parts">The list that .NET makes of what is in a program.</param>
    /// <param name="packages">The folder of all packages.</param>
    public static void Add(string program, string parts, string packages)
    {
        string to = Path.Combine(program, "licences");
        foreach (string package in PackagesIn(parts))
            Copy(Path.Combine(packages, package), s_files, Path.Combine(to, package));
        foreach (string package in Directory.GetDirectories(Path.Combine(Folders.Content, "node_modules"), "*", SearchOption.AllDirectories))
            Copy(package, s_ofContent, Path.Combine(to, Path.GetFileName(package)));
        // For packages that only name theirs.
        Copy(Path.Combine(Folders.Repository, "src", "desktop", "licences"), ["*.txt"], to);
    }

    /// <returns>"skiasharp/4.155.0" and so on.</returns>
    private static List<string> PackagesIn(string parts)
    {
        using var json = JsonDocument.Parse(File.ReadAllBytes(parts));
        return [.. json.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(static part => part.Value.GetProperty("type").GetString() is "package" or "runtimepack")
            .Select(static part => part.Name.Replace("runtimepack.", "", StringComparison.Ordinal).ToLowerInvariant())];
    }

    private static void Copy(string folder, string[] names, string to)
    {
        foreach (string file in names.SelectMany(name => Directory.GetFiles(folder, name)))
            PublishedFiles.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }
}
