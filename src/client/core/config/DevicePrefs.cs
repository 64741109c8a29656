namespace Snoutkin.Client;

/// <summary>The settings of this device. What logs a player in or names the device lies in the protected store behind the same calls.</summary>
public static class DevicePrefs
{
    private static readonly string[] Credentials =
    [
        PrefsKeys.GuestToken, PrefsKeys.LoginToken, PrefsKeys.ClientToken, PrefsKeys.AutoLoginAuthCode, PrefsKeys.LocalCachedAccessToken,
        PrefsKeys.DeviceToken, PrefsKeys.DeviceUniqueIdentifierKey, PrefsKeys.HublineDeviceId,
    ];

    // Until the program opens its files, settings last as long as the process.
    public static IPrefsStore Plain { get; set; } = new MemoryPrefs();
    public static IPrefsStore Protected { get; set; } = new MemoryPrefs();

    /// <summary>Keeps the settings in the program's data folder from now on.</summary>
    public static void OpenFiles()
    {
        Plain = new PrefsFile(DataFolder.File("settings.json"));
        Protected = new PrefsFile(DataFolder.File("credentials"), new Seal(DataFolder.File("credentials.key")));
    }

    /// <summary>Somebody has played here, and what named him is gone or cannot be read any more.</summary>
    public static bool IsPlayerLost => Protected is PrefsFile { IsLost: true } && Utils.GetLastLoginUIDFromCache() > 0;

    private static IPrefsStore StoreOf(string key)
    {
        // A player's own entry carries the player's id behind the key.
        var name = key.AsSpan().TrimEnd("0123456789");
        foreach (string credential in Credentials)
            if (name.SequenceEqual(credential))
                return Protected;
        return Plain;
    }

    public static string GetString(string key, string defaultValue = "") =>
        StoreOf(key).TryGet(key, out var value) && value is string text ? text : defaultValue;

    public static int GetInt(string key, int defaultValue = 0) =>
        StoreOf(key).TryGet(key, out var value) && value is int number ? number : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        StoreOf(key).TryGet(key, out var value) && value is float number ? number : defaultValue;

    public static void SetString(string key, string value) => StoreOf(key).Set(key, value);
    public static void SetInt(string key, int value) => StoreOf(key).Set(key, value);
    public static void SetFloat(string key, float value) => StoreOf(key).Set(key, value);

    public static bool HasKey(string key) => StoreOf(key).TryGet(key, out _);
    public static void DeleteKey(string key) => StoreOf(key).Delete(key);

    public static void DeleteAll()
    {
        Plain.DeleteAll();
        Protected.DeleteAll();
    }

    public static void Save()
    {
        Plain.Save();
        Protected.Save();
    }
}
