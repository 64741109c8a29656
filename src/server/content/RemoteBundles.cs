namespace Snoutkin.Server;

/// <summary>Tells clients which list of downloadable bundles is the present one.</summary>
internal static class RemoteBundles
{
    private const string Table = "RemoteBundle";
    private const string Platform = "Android";
    private const string ListPrefix = "AssetBundleRemoteFiles-";

    /// <summary>Adds the table that names the list's sign, which the content builder writes into the list's file name.</summary>
    public static void AddTable(Tables tables, string? contentFolder)
    {
        string folder = Path.Combine(contentFolder ?? "", "AssetBundles", Platform);
        string? list = contentFolder != null && Directory.Exists(folder)
            ? new DirectoryInfo(folder).GetFiles(ListPrefix + "*.txt").MaxBy(file => file.LastWriteTimeUtc)?.Name
            : null;
        var row = new Pb.RemoteBundleConfig
        {
            Name = Platform,
            Platform = Platform,
            MD5 = list == null ? "" : Path.GetFileNameWithoutExtension(list)[ListPrefix.Length..],
        };
        var table = new Pb.RemoteBundleConfigAry();
        table.ary.Add(row);
        tables.Set(Table, table);
    }
}
