using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Tells clients which list of downloadable bundles is the present one.</summary>
internal static class RemoteBundles
{
    private const string Platform = "Android";
    private static readonly string s_listPrefix = Path.GetFileNameWithoutExtension(AssetBundleConst.AssetBundleRemoteFiles) + "-";

    /// <summary>Adds the table that names the list's sign, which the content builder writes into the list's file name.</summary>
    public static void AddTable(Tables tables, string? contentFolder)
    {
        string folder = Path.Combine(contentFolder ?? "", AssetBundleConst.AssetBundleFolder, Platform);
        string? list = contentFolder != null && Directory.Exists(folder)
            ? new DirectoryInfo(folder).GetFiles(s_listPrefix + "*.txt").MaxBy(file => file.LastWriteTimeUtc)?.Name
            : null;
        var table = new Pb.RemoteBundleConfigAry();
        table.ary.Add(new Pb.RemoteBundleConfig
        {
            Name = Platform,
            Platform = Platform,
            MD5 = list == null ? "" : Path.GetFileNameWithoutExtension(list)[s_listPrefix.Length..],
        });
        tables.Set(Path.GetFileNameWithoutExtension(ConfigKeys.RemoteBundleConfig), table);
    }
}
