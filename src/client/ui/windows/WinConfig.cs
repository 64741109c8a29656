namespace Snoutkin.Client;

/// <summary>Where the template of each window lies.</summary>
public static class WinConfig
{
    public const string DynamicModulesPrefix = "DynamicModules/";

    /// <summary>Templates that stay loaded for the whole run.</summary>
    public static readonly HashSet<WinID> s_PreLoadPermanentWinSet = [];

    public static readonly IReadOnlyDictionary<WinID, string> WinPrefabPathDict = Features.All.WindowPaths;

    public static bool IsDynamicModule(string? modulePath) =>
        modulePath != null && modulePath.StartsWith(DynamicModulesPrefix, StringComparison.Ordinal);
}
