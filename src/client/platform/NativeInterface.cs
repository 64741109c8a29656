namespace Snoutkin.Client;

/// <summary>What the game asks of the system it runs on. A desktop has neither push tokens nor a phone's data.</summary>
public static class NativeInterface
{
    public static string GetVersionName() => "10.0.0";
    public static string GetLocalStoreDeviceToken() => "";

    /// <summary>Asked when the system itself names no language.</summary>
    public static string GetSystemLanguage() => "en";

    public static string GetDeviceInfo() => "";
    public static void RequestFullScreen() { }
}
