using System.Collections.Concurrent;

namespace Snoutkin.Engine;

/// <summary>Finds assets of all open bundles by their path: this is how templates name their pictures.</summary>
public static class AssetPaths
{
    private static readonly ConcurrentDictionary<string, AssetBundle> Bundles = [];

    internal static void Add(AssetBundle bundle)
    {
        foreach (string path in bundle.Paths)
            Bundles.TryAdd(Key(path), bundle);
    }

    internal static void Remove(AssetBundle bundle)
    {
        foreach (string path in bundle.Paths)
            Bundles.TryRemove(KeyValuePair.Create(Key(path), bundle));
    }

    /// <summary>Loads an asset if a bundle that holds it is open.</summary>
    public static Asset? Find(string path, Type type) =>
        Bundles.TryGetValue(Key(path), out var bundle) ? bundle.Find(path, type) ?? bundle.Find(path[(path.LastIndexOf('/') + 1)..], type) : null;

    public static T? Find<T>(string path) where T : Asset => (T?)Find(path, typeof(T));

    /// <summary>A path that names any language means the language whose bundle is open.</summary>
    private static string Key(string path)
    {
        if (!path.StartsWith("Variants/", StringComparison.Ordinal))
            return path;
        var parts = path.Split('/');
        return parts.Length < 4 ? path : string.Join('/', parts.Where((_, i) => i != 2));
    }
}
