using System.Runtime.InteropServices;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>What the log server learns of the computer and the build: nothing that names its owner.</summary>
public sealed partial class TKDeviceInfo : IDisposable
{
    private const string DeviceIDKey = "deviceID", CPUArchTypeKey = "cpuArchType", VersionNameKey = "applicationVersionName",
        VersionCodeKey = "applicationVersionCode", HasNavigationBarKey = "hasNavigationBar";
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<TKDeviceInfo>();

    private readonly TKLazyData s_lazyData = new();
    private readonly CancellationTokenSource _end = new();

    public TKDeviceInfo()
    {
        var native = HublineCoreNative.Instance;
        s_lazyData.AddLazy(DeviceIDKey, () => Task.Run(() => GetDeviceID(_end.Token)));
        s_lazyData.AddLazy(CPUArchTypeKey, static () => GetCPUArchType(RuntimeInformation.ProcessArchitecture.ToString(), Environment.Is64BitProcess));
        s_lazyData.AddLazy(VersionNameKey, native.GetApplicationVersionName);
        s_lazyData.AddLazy(VersionCodeKey, native.GetApplicationVersionCode);
        s_lazyData.AddLazy(HasNavigationBarKey, native.GetHasNavigationBar);
    }

    public void Dispose() => _end.Cancel();

    private static TKLazyData Data => TKSingleton.GetInstance<TKDeviceInfo>().s_lazyData;

    /// <summary>The name that the log server gave this installation. It comes when the server can be reached.</summary>
    public static Task<string> DeviceID => Data.Get<Task<string>>(DeviceIDKey)!;
    public static string CPUArchType => Data.Get<string>(CPUArchTypeKey)!;
    public static string ApplicationVersionName => Data.Get<string>(VersionNameKey)!;
    public static long ApplicationVersionCode => Data.Get<long>(VersionCodeKey);
    public static bool HasNavigationBar => Data.Get<bool>(HasNavigationBarKey);

    /// <summary>A level of phones.</summary>
    public const uint AndroidSDKInt = 0;

    internal static string GetCPUArchType(string processor, bool is64Bit) =>
        processor.Contains("ARM", StringComparison.OrdinalIgnoreCase) ? is64Bit ? "ARM64" : "ARM" : is64Bit ? "x86_64" : "x86";

    public static DeviceInfo GetDeviceInfo() => new()
    {
        OSType = OSType.Android,
        OSVersion = RuntimeInformation.OSDescription,
        Model = RuntimeInformation.RuntimeIdentifier,
        SDKInt = AndroidSDKInt,
        IDFV = "N/A",
        CPUInfo = GetCPUInfo(),
        MemoryInfo = GetMemoryInfo(),
        ScreenInfo = GetScreenInfo(),
    };

    public static CPUInfo GetCPUInfo() => new() { CoreNum = Environment.ProcessorCount, ArchType = CPUArchType };
    public static MemoryInfo GetMemoryInfo() => new() { MemTotal = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20 };

    /// <summary>The picture, of which nothing is cut out.</summary>
    public static ScreenInfo GetScreenInfo()
    {
        var size = Utils.GetResolution();
        var (width, height) = ((long)size.X, (long)size.Y);
        return new ScreenInfo
        {
            ResWidth = width, ResHeight = height, InsetTop = height, InsetWidth = width, InsetHeight = height, HasNavigationBar = HasNavigationBar,
        };
    }

    public static AppInfo GetAppInfo() => new()
    {
        VersionCode = ApplicationVersionCode,
        VersionName = ApplicationVersionName,
        ChannelID = ReadApplicationMetaData("tk_channel", "unknown"),
        SDKVersion = NetStatPlugin.VERSION_NAME,
    };

    public static string ReadApplicationMetaData(string name, string defaultValue) => HublineCoreNative.Instance.ReadApplicationMetaData(name) ?? defaultValue;
}
