namespace Snoutkin.Client;

/// <summary>What the kit asks of the device.</summary>
public interface IHublineCoreNative
{
    string GetApplicationVersionName();
    long GetApplicationVersionCode();

    /// <returns>Nothing when the build has no such entry.</returns>
    string? ReadApplicationMetaData(string name);

    /// <summary>Milliseconds.</summary>
    long GetUptime();

    bool GetHasNavigationBar();

    /// <summary>What an attribution service calls this device, if it has told the system.</summary>
    string GetAdjustId();

    // Objects in JSON, or nothing.
    string GetAdverticingIdInfo();
    string GetHardwareInfo();

    /// <summary>The name under which the log server knows this installation; empty before it has given one.</summary>
    string GetCachedDeviceId();
    void SetCachedDeviceId(string deviceId);
}

public static class HublineCoreNative
{
    /// <summary>Another system brings its own answers.</summary>
    public static IHublineCoreNative Instance { get; set; } = new HublineCoreNativeEditorImpl();
}

/// <summary>Answers without a phone. A desktop has neither advertising ids nor serial numbers that concern us.</summary>
public sealed class HublineCoreNativeEditorImpl : IHublineCoreNative
{
    public string GetApplicationVersionName() => GameConfig.Version;
    public long GetApplicationVersionCode() => GameSettings.Instance.versionCode;
    public string? ReadApplicationMetaData(string name) => name == "tk_channel" && GameConfig.Channel.Length > 0 ? GameConfig.Channel : null;
    public long GetUptime() => Clock.Provider.GetElapsedTime(0).Ticks / TimeSpan.TicksPerMillisecond;
    public bool GetHasNavigationBar() => false;
    public string GetAdjustId() => "";
    public string GetAdverticingIdInfo() => "";
    public string GetHardwareInfo() => "";
    public string GetCachedDeviceId() => DevicePrefs.GetString(PrefsKeys.HublineDeviceId);

    public void SetCachedDeviceId(string deviceId)
    {
        if (deviceId.Length > 0)
            DevicePrefs.SetString(PrefsKeys.HublineDeviceId, deviceId);
    }
}
