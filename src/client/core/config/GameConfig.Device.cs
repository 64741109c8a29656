using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Versions and what is known of the device.
public static partial class GameConfig
{
    private static string? mFullVersion;
    private static string? hotfixFullVersion;
    private static string s_version = "";
    private static string s_deviceToken = "";
    private static JToken? deviceInfoJson;

    public static string Version => s_version.Length > 0 ? s_version : s_version = NativeInterface.GetVersionName();

    public static string FullVersion => mFullVersion ??= $"{Version}.{GameSettings.Instance.versionCode}";

    /// <summary>The version that requests carry. A patch counts from the next start on.</summary>
    public static string Reversion => hotfixFullVersion ??= $"{Version}.{DevicePrefs.GetInt(HotPatchLoader.RevisionKey)}";

    public static string Device => Utils.GetPlatformFolder().ToLowerIgnoreLocation();

    public static string DeviceToken
    {
        get
        {
            if (s_deviceToken.Length == 0)
                s_deviceToken = NativeInterface.GetLocalStoreDeviceToken();
            if (s_deviceToken.Length == 0)
                s_deviceToken = DevicePrefs.GetString(PrefsKeys.DeviceToken);
            return s_deviceToken;
        }
    }

    public static string GuestToken => DevicePrefs.GetString(PrefsKeys.GuestToken);

    /// <summary>Makes the next login of a test build create a new guest account.</summary>
    public static void NewGuest()
    {
        DevicePrefs.SetString(PrefsKeys.NewGuestUid, Clock.UtcMilliseconds.ToString(CultureInfo.InvariantCulture));
        if (GameSettings.GameCgiType != CgiType.Release)
            DevicePrefs.SetString(PrefsKeys.GuestToken, "");
    }

    public static string GetDeviceInfo(string key)
    {
        if (deviceInfoJson == null)
        {
            string text = NativeInterface.GetDeviceInfo();
            if (text.Length == 0)
                return "";
            // It may hold what logs a guest in, so the log gets its length alone.
            Debug.Log($"infoStr: {text.Length} characters");
            deviceInfoJson = JsonUtils.Parse(text);
        }
        return JsonUtils.GetString(deviceInfoJson, key);
    }

    /// <summary>A new process, as tests see it.</summary>
    internal static void Forget() => (mFullVersion, hotfixFullVersion, s_version, s_deviceToken, deviceInfoJson) = (null, null, "", "", null);
}
