using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Which servers a build is made for.</summary>
public enum CgiType
{
    Default = 0,
    Test = 1,
    Pre = 2,
    Release = 3,
    RefactorTest = 4,
    Develop = 5,
}

/// <summary>What the build was made as.</summary>
public sealed class GameSettings
{
    private static GameSettings? s_instance;

    public int versionCode;
    public int buildNumber;
    public CgiType cgiType = CgiType.Test;

    public static GameSettings Instance => s_instance ??= Load();

    /// <summary>The build type in force: the stored one overrides the build's own from the next start on.</summary>
    public static CgiType GameCgiType => DevicePrefs.GetInt(PrefsKeys.GameCgiType) is var stored and not 0 ? (CgiType)stored : Instance.cgiType;

    private static GameSettings Load()
    {
        if (JsonUtils.Parse(BuiltInText.Read(nameof(GameSettings))) is JObject json)
            return new GameSettings
            {
                versionCode = JsonUtils.GetInt(json, nameof(versionCode)),
                buildNumber = JsonUtils.GetInt(json, nameof(buildNumber)),
                cgiType = (CgiType)JsonUtils.GetInt(json, nameof(cgiType), (int)CgiType.Test),
            };
        Log.Warning("No GameSettings.");
        return new GameSettings();
    }

    /// <summary>A new process, as tests see it.</summary>
    internal static void Forget() => s_instance = null;
}
