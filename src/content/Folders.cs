namespace Snoutkin.Content;

/// <summary>Where the sources lie and where the result goes, seen from wherever a program or test runs.</summary>
public static class Folders
{
    public static string Repository { get; } = FindRepository();
    public static string Content => Path.Combine(Repository, "content");
    public static string Output => Path.Combine(Repository, "artifacts", "content");
    public static string Shipped => Path.Combine(Output, "shipped");
    public static string Server => Path.Combine(Output, "server");

    private static string FindRepository()
    {
        foreach (string start in (string[])[AppContext.BaseDirectory, Directory.GetCurrentDirectory()])
            for (var at = new DirectoryInfo(start); at != null; at = at.Parent)
                if (File.Exists(Path.Combine(at.FullName, "Snoutkin.slnx")))
                    return at.FullName;
        return Directory.GetCurrentDirectory();
    }
}
