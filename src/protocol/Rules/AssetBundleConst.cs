namespace Snoutkin.Protocol;

/// <summary>Names that the content builder writes and the client reads.</summary>
public static class AssetBundleConst
{
    public const string AssetBundleFolder = "AssetBundles";
    public const string AssetBundleTempFolder = "AssetBundlesTemp";
    public const string AssetBundleFiles = "AssetBundleFiles.txt";
    public const string AssetBundleRemoteFiles = "AssetBundleRemoteFiles.txt";
    public const string AssetBundleBuildInfo = "AssetBundleBuildInfo.txt";
    public const string BundleManifestName = "assetbundles";
    public const string BundleManifestAsset = "AssetBundleManifest";
    public const string RemoteBundlePrefix = "remote_";
    public const string GameAssetsPath = "Assets/Exportables/";
    public const string AtlasFolder = "Atlas";
    public const string VariantFolder = "Variants";
    public const string RemoteAssetsFolder = "Remote";

    /// <summary>Remote bundles that ship with the program, so that a new player needs no download.</summary>
    public static readonly IReadOnlyList<string> LocalRemoteBundle =
    [
        "remote_island_1", "remote_island_2", "remote_island_3", "remote_island_4", "remote_island_5",
        "remote_islandthumb_1", "remote_islandthumb_2", "remote_islandthumb_3", "remote_islandthumb_4", "remote_islandthumb_5",
        "remote_magictree_1", "remote_magictree_1_texture", "remote_puzzle_3",
    ];

    /// <summary>The name under which a file is stored: it changes with the content. The sign is the middle half of the hash.</summary>
    public static string SignedName(string fileName, string hash128) =>
        $"{Path.GetFileNameWithoutExtension(fileName)}-{hash128.Substring(8, 16)}{Path.GetExtension(fileName)}";
}
