using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the game asks of the system it runs on. A desktop has neither push tokens nor a phone's data and apps.</summary>
public static class NativeInterface
{
    public static string GetVersionName() => "10.0.0";
    public static string GetLocalStoreDeviceToken() => "";

    /// <summary>Asked when the system itself names no language.</summary>
    public static string GetSystemLanguage() => "en";

    public static string GetDeviceInfo() => "";

    /// <summary>Tells this installation from others, so that a login elsewhere is noticed here. It says nothing about the computer.</summary>
    public static string GetMac()
    {
        string id = DevicePrefs.GetString(PrefsKeys.DeviceUniqueIdentifierKey);
        if (id.Length > 0)
            return id;
        id = Convert.ToBase64String(Guid.NewGuid().ToByteArray()).Replace("=", "").Replace("+", "");
        DevicePrefs.SetString(PrefsKeys.DeviceUniqueIdentifierKey, id);
        DevicePrefs.Save();
        return id;
    }

    public static string GetOpenUDID() => "";
    public static void RequestFullScreen() { }
    public static void RegisterNotify() { }

    // Only phones remember orders of their own.
    public static void CompleteOrder(string report, bool isList) { }

    /// <summary>Only phones have to ask.</summary>
    public static bool GetPhoneStatePermissionComplete { get; private set; }
    public static void GetPhoneStatePermission(int loginType, bool askAgain) => GetPhoneStatePermissionComplete = true;

    /// <summary>Only for players who want it.</summary>
    public static void Vibrate()
    {
        if (UserPrefs.GetInt(PrefsKeys.SettingVibrationSwitchValue, 1) == 1)
            Host.Current.Vibrate();
    }

    public static bool CheckAppInstalled(string name) => false;
    public static bool CheckWxInstalled() => false;
    public static void GetWxAuthCode() { }

    /// <summary>The callback gets whether there is a code, and the code.</summary>
    public static void GetAPAuthCode(Action<JToken> callback) => callback(new JObject { ["success"] = 0 });
}
