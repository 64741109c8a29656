using System.Text;

namespace Snoutkin.Engine;

/// <summary>Which bundles need which others. A line for each: its name, then "|" and the names of its direct dependencies.</summary>
public sealed class BundleManifest(string name, IReadOnlyDictionary<string, string[]> direct) : Asset(name)
{
    public static BundleManifest Parse(string name, byte[] data) => new(name, Encoding.UTF8.GetString(data)
        .Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Select(line => line.Split('|'))
        .ToDictionary(parts => parts[0], parts => parts[1..]));

    public static byte[] ToBytes(IEnumerable<KeyValuePair<string, string[]>> direct) =>
        Encoding.UTF8.GetBytes(string.Concat(direct.Select(d => string.Join('|', [d.Key, .. d.Value]) + "\n")));

    /// <summary>Direct and indirect ones, those first that others build on.</summary>
    public string[] GetAllDependencies(string bundle)
    {
        var all = new List<string>();
        var seen = new HashSet<string> { bundle };
        void Visit(string from)
        {
            if (!direct.TryGetValue(from, out var needs))
                return;
            foreach (string need in needs)
                if (seen.Add(need))
                {
                    Visit(need);
                    all.Add(need);
                }
        }
        Visit(bundle);
        return [.. all];
    }

    public string[] GetAllAssetBundlesWithVariant() => [.. direct.Keys.Where(n => n.Contains('.'))];
}
