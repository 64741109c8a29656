/*
 * Gives the island tests their pictures and their data without a server: `Download` fills the
 * local bundle folder, and `Record` builds the JSON that `IslandData` reads.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Content;
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Client.Tests;

/// <summary>Islands for tests without a server.</summary>
public static class IslandArt
{
    /// <summary>As if the player had been on all islands before.</summary>
    public static void Download()
    {
        string here = Path.Combine(DataFolder.Path, AssetBundleConst.AssetBundleFolder);
        // Subfolders are searched but copies land flat in one folder; files already there are
        // kept, so repeated calls cost little.
        foreach (string file in Directory.EnumerateFiles(Path.Combine(Folders.Server, AssetBundleConst.AssetBundleFolder), "remote_island_*", SearchOption.AllDirectories))
            if (Path.Combine(here, Path.GetFileName(file)) is var copy && !File.Exists(copy))
                File.Copy(file, copy);
    }

    /// <summary>
    /// The order of the tuples is the order of the parts. State 0 is a whole part; 1 is a broken
    /// one.
    /// </summary>
    public static JObject Record(int island, params (int Level, int State)[] parts) => new()
    {
        ["cur_orbelle"] = island,
        ["building"] = new JArray(parts.Select(p => new JObject { ["lv"] = p.Level, ["st"] = p.State })),
    };
}
