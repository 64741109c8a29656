namespace Snoutkin.Protocol;

/// <summary>
/// Where the files lie that come with the program: beside it. A Mac takes all that lies there for code, so its bundle has another
/// folder for them.
/// </summary>
public static class GameFiles
{
    private const string MacCode = "Contents/MacOS", MacFiles = "Contents/Resources";

    public static string Folder { get; } = FolderOf(AppContext.BaseDirectory);

    /// <param name="program">Where the program itself lies.</param>
    public static string FolderOf(string program)
    {
        string whole = Path.TrimEndingDirectorySeparator(Path.GetFullPath(program));
        return whole.EndsWith(MacCode, StringComparison.Ordinal) ? whole[..^MacCode.Length] + MacFiles : whole;
    }
}
