namespace Snoutkin.Content;

/// <summary>Lays the built content and a few words for players beside a published program, and takes away what is only needed for building.</summary>
internal static class PublishedFiles
{
    /// <summary>The servers and the content builder are programs too; here they are only parts of the game.</summary>
    private static readonly string[] s_needless = ["Snoutkin.Server*", "Snoutkin.Content*", "*.pdb"];

    private static string Players => Path.Combine(Folders.Repository, "src", "desktop", "players");

    public static void Add(string program, string system)
    {
        foreach (string file in s_needless.SelectMany(name => Directory.GetFiles(program, name)))
            File.Delete(file);
        string shipped = Path.Combine(Folders.ForPlayers, "shipped"), offered = Path.Combine(Folders.ForPlayers, "server");
        CopyFolder(shipped, Path.Combine(program, "content", "shipped"), static _ => true);
        // What ships is never downloaded; only the list names it too.
        CopyFolder(offered, Path.Combine(program, "content", "server"), name =>
            name.StartsWith(Path.GetFileNameWithoutExtension(AssetBundleConst.AssetBundleRemoteFiles), StringComparison.Ordinal)
            || !File.Exists(Path.Combine(shipped, AssetBundleConst.AssetBundleFolder, name)));
        File.Copy(Path.Combine(Players, system + ".txt"), Path.Combine(program, "..", "Read me.txt"));
    }

    private static void CopyFolder(string from, string to, Func<string, bool> isWanted)
    {
        foreach (string file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories).Where(f => isWanted(Path.GetFileName(f))))
            Copy(file, Path.Combine(to, Path.GetRelativePath(from, file)));
    }

    public static void Copy(string file, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        File.Copy(file, to, overwrite: true);
    }
}
