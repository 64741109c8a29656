namespace Snoutkin.Content;

/// <summary>Where the sources lie and where the result goes, seen from wherever a program or test runs.</summary>
public static class Folders
{
    private static readonly string s_installed = Path.Combine(GameFiles.Folder, "content");

    public static string Repository { get; } = FindRepository();
    public static string Content => Path.Combine(Repository, "content");

    /// <summary>An installed program has no sources: all content lies built beside it.</summary>
    public static bool IsInstalled { get; } = Directory.Exists(s_installed) || !File.Exists(Path.Combine(Repository, Mark));

    public static string Output => IsInstalled ? s_installed : Path.Combine(Repository, "artifacts", "content");

    /// <summary>What a published program takes along.</summary>
    public static string ForPlayers => Path.Combine(Repository, "artifacts", "players");
    public static string Shipped => Path.Combine(Output, "shipped");
    public static string Server => Path.Combine(Output, "server");

    private const string Mark = "Snoutkin.slnx";

    private static string FindRepository()
    {
        foreach (string start in (string[])[AppContext.BaseDirectory, Directory.GetCurrentDirectory()])
            for (var at = new DirectoryInfo(start); at != null; at = at.Parent)
                if (File.Exists(Path.Combine(at.FullName, Mark)))
                    return at.FullName;
        return Directory.GetCurrentDirectory();
    }
}
