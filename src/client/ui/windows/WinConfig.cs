namespace Snoutkin.Client;

/// <summary>Where the template of each window lies.</summary>
public static class WinConfig
{
    public const string DynamicModulesPrefix = "DynamicModules/";

    /// <summary>Templates that stay loaded for the whole run.</summary>
    public static readonly HashSet<WinID> s_PreLoadPermanentWinSet = [];

    public static readonly IReadOnlyDictionary<WinID, string> WinPrefabPathDict = BuildPaths();

    public static bool IsDynamicModule(string? modulePath) =>
        modulePath != null && modulePath.StartsWith(DynamicModulesPrefix, StringComparison.Ordinal);

    private static Dictionary<WinID, string> BuildPaths()
    {
        var paths = new Dictionary<WinID, string>(Features.All.WindowPaths);
        foreach (var (folder, windows) in Folders)
            foreach (var id in windows)
                paths.Add(id, $"Assets/{folder}/{id}");
        return paths;
    }

    private static (string Folder, WinID[] Windows)[] Folders =>
    [
        ("TreasureHunt", [WinID.UITreasureHuntMainView, WinID.UITreasureHuntRoadmapView, WinID.TreasureHuntStorePopup]),
        ("TreasureDraw/Main", [WinID.UITreasureDraw, WinID.UITreasureDrawEntryOption, WinID.UITreasureDrawIntroduce]),
        ("TreasureDraw/QuickBuy", [WinID.UITreasureDrawQuickBuy]),
    ];
}
