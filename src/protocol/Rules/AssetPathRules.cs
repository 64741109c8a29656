namespace Snoutkin.Protocol;

/// <summary>How an asset path leads to its bundle and to its name in there. The builder packs by the same rules.</summary>
public static class AssetPathRules
{
    /// <summary>Remote kinds whose bundle is named by kind and id alone, whatever folders lie below.</summary>
    public static readonly List<string> KindsWithOneBundle = ["Island"];

    /// <returns>None for a path under "Variants" that is too short to name a language.</returns>
    public static string? BundleOf(string path)
    {
        int last = path.LastIndexOf('/');
        if (last < 0)
            return path;
        if (path.StartsWith(AssetBundleConst.AtlasFolder, StringComparison.Ordinal))
            return Lower(path.Replace('/', '_'));
        var parts = path.Split('/');
        if (path.StartsWith(AssetBundleConst.VariantFolder, StringComparison.Ordinal))
            return parts.Length < 4 ? null : Lower($"{string.Join('_', parts.Where((_, i) => i != 2 && i != parts.Length - 1))}.{parts[2]}");
        if (path.StartsWith(AssetBundleConst.RemoteAssetsFolder, StringComparison.Ordinal) && parts.Length >= 3 && KindsWithOneBundle.Contains(parts[1]))
            return Lower(string.Join('_', parts[..3]));
        return Lower(path[..last].Replace('/', '_'));
    }

    public static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>The bundle of a folder; a bundle's own name leads to itself.</summary>
    public static string? BundleOfFolder(string folder) => BundleOf(folder.EndsWith('/') ? folder + "Any" : folder + "/Any");

    /// <summary>The dotless i of Turkish devices must not lead to other names.</summary>
    private static string Lower(string text) => text.ToLowerInvariant().Replace('ı', 'i');
}
