using System.Globalization;

namespace Snoutkin.Client;

// What the game runs on.
public static partial class Utils
{
    /// <summary>Width by height of the picture that all templates were once drawn for.</summary>
    private const float WinScaleAspect = 0.56239015f;

    /// <summary>A version name as a number that grows with it; 0 when it has fewer than three parts.</summary>
    public static int GetVersionCode(string version)
    {
        var parts = version.Split('.');
        if (parts.Length < 3)
            return 0;
        int code = Part(0) * 1_000_000 + Part(1) * 10_000 + Part(2) * 100;
        return parts.Length > 3 ? code + Part(3) : code;

        int Part(int at) => int.Parse(parts[at], CultureInfo.InvariantCulture);
    }

    public static string TrimFullVersionToShortVersion(string fullVersion) =>
        fullVersion.Split('.') is { Length: >= 4 } parts ? string.Join('.', parts[..3]) : fullVersion;

    public static bool IsAndroid() => OperatingSystem.IsAndroid();
    public static bool IsIPhone() => OperatingSystem.IsIOS();

    /// <summary>The servers know two platforms; a desktop counts as the second.</summary>
    public static string GetPlatform(bool isIPhone) => isIPhone ? "Ios" : "Android";
    public static string GetPlatformFolder() => GetPlatform(IsIPhone());

    public static Vec2 GetResolution() => Screens.Size;
    public static float GetWinScale() => WinScaleAspect / GetResolution().X * GetResolution().Y;

    /// <summary>What ships with the program. Run from the sources, it lies where the content was built.</summary>
    public static string StreamingAssets { get; set; } = Path.Combine(GameFiles.Folder, "Assets");

    public static string GetStreamingAssetsURL() => StreamingAssets;
    public static string GetPersistentDataURL() => DataFolder.Path;

    public static int GetLastLoginUIDFromCache() =>
        int.TryParse(DevicePrefs.GetString(PrefsKeys.UID, "0"), CultureInfo.InvariantCulture, out int uid) ? uid : 0;

    public static void QuitGame()
    {
        if (Debug.enabled)
            Debug.Log("quit game !!!!!");
        Host.Current.CloseWindow();
    }
}
