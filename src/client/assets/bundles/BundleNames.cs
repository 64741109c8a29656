namespace Snoutkin.Client;

/// <summary>Which bundle holds an asset, and under which name: both follow from the asset's path.</summary>
public static class BundleNames
{
    /// <summary>Remote kinds whose bundle is named by kind and id only, however deep the asset lies.</summary>
    public static readonly List<string> assetbundleNames = ["Island"];

    /// <summary>None for a language path that is too short to name a bundle.</summary>
    public static string? OfPath(string path)
    {
        if (!path.Contains('/'))
            return path;
        var parts = path.Split('/');
        if (path.StartsWith(AssetBundleConst.AtlasFolder, StringComparison.Ordinal))
            return Join(parts);
        if (path.StartsWith(AssetBundleConst.VariantFolder, StringComparison.Ordinal))
            return parts.Length < 4 ? null : Join([.. parts[..2], .. parts[3..^1]]) + "." + parts[2].ToLowerIgnoreLocation();
        if (path.StartsWith(AssetBundleConst.RemoteAssetsFolder, StringComparison.Ordinal)
            && parts.Length >= 3 && assetbundleNames.Contains(parts[1]))
            return Join(parts[..3]);
        return Join(parts[..^1]);
    }

    private static string Join(string[] parts) => string.Join('_', parts).ToLowerIgnoreLocation();

    public static string AssetOfPath(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>Takes a folder or the name of a bundle itself.</summary>
    public static string? OfFolder(string folder) => OfPath((folder.EndsWith('/') ? folder : folder + "/") + "Any");
}
