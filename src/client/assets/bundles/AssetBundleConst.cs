/*
 * Holds the fixed names and folders for asset bundles, and the list of remote bundles that come
 * with the program. Its remote_island_1 to remote_island_5 match LastShippedIsland in
 * AutoDownloadIslandMgr, so the two have to change together.
 */
namespace Snoutkin.Client;

public static class AssetBundleConst
{
    public const string AssetBundleFolder = "AssetBundles";
    public const string AssetBundleTempFolder = "AssetBundlesTemp";
    public const string AssetBundleFiles = "AssetBundleFiles.txt";
    public const string AssetBundleRemoteFiles = "AssetBundleRemoteFiles.txt";
    public const string AssetBundleBuildInfo = "AssetBundleBuildInfo.txt";
    public const string BundleManifestName = "assetbundles";
    public const string BundleManifestAsset = "AssetBundleManifest";
    /// <summary>
    /// The entries of LocalRemoteBundle begin with this, as does the name that
    /// AutoDownloadIslandMgr builds for an island.
    /// </summary>
    public const string RemoteBundlePrefix = "remote_";
    public const string GameAssetsPath = "Assets/Exportables/";
    public const string AtlasFolder = "Atlas";
    public const string VariantFolder = "Variants";
    public const string RemoteAssetsFolder = "Remote";

    /// <summary>Remote bundles that ship with the program and never follow the server's list.</summary>
    public static readonly string[] LocalRemoteBundle =
    [
        "remote_island_1", "remote_island_2", "remote_island_3", "remote_island_4", "remote_island_5",
        "remote_islandthumb_1", "remote_islandthumb_2", "remote_islandthumb_3", "remote_islandthumb_4", "remote_islandthumb_5",
        "remote_magictree_1", "remote_magictree_1_texture", "remote_puzzle_3",
    ];
}
