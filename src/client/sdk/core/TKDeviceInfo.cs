using System.Runtime.InteropServices;
using Google.Protobuf;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>What the log server learns of the computer and the build: nothing that names its owner.</summary>
public sealed class TKDeviceInfo : IDisposable
{
    private const string DeviceIDKey = "deviceID", CPUArchTypeKey = "cpuArchType", VersionNameKey = "applicationVersionName", VersionCodeKey = "applicationVersionCode";
    private const int FirstPause = 10;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<TKDeviceInfo>();

    private readonly TKLazyData s_lazyData = new();
    private readonly CancellationTokenSource _end = new();

    public TKDeviceInfo()
    {
        s_lazyData.AddLazy(DeviceIDKey, () => Task.Run(() => GetDeviceID(_end.Token)));
        s_lazyData.AddLazy(CPUArchTypeKey, static () => GetCPUArchType(RuntimeInformation.ProcessArchitecture.ToString(), Environment.Is64BitProcess));
        s_lazyData.AddLazy(VersionNameKey, HublineCoreNative.Instance.GetApplicationVersionName);
        s_lazyData.AddLazy(VersionCodeKey, HublineCoreNative.Instance.GetApplicationVersionCode);
    }

    public void Dispose() => _end.Cancel();

    private static TKLazyData Data => TKSingleton.GetInstance<TKDeviceInfo>().s_lazyData;

    /// <summary>The name that the log server gave this installation. It comes when the server can be reached.</summary>
    public static Task<string> DeviceID => Data.Get<Task<string>>(DeviceIDKey)!;
    public static string CPUArchType => Data.Get<string>(CPUArchTypeKey)!;
    public static string ApplicationVersionName => Data.Get<string>(VersionNameKey)!;
    public static long ApplicationVersionCode => Data.Get<long>(VersionCodeKey);

    /// <summary>A level of phones.</summary>
    public const uint AndroidSDKInt = 0;

    private static async Task<string> GetDeviceID(CancellationToken token)
    {
        var request = new LogSrvVerifyDeviceIDReq
        {
            OSType = OSType.Android,
            OSVersion = AndroidSDKInt.ToString(System.Globalization.CultureInfo.InvariantCulture),
            DeviceID = HublineCoreNative.Instance.GetCachedDeviceId(),
            AndroidParam = new AndroidParamType { FingerPrint = new DeviceFingerPrint() },
        };
        string id = await RequestVerifiedDeviceID(request.ToByteArray(), token);
        HublineCoreNative.Instance.SetCachedDeviceId(id);
        return id;
    }

    /// <summary>Asks until the server accepts the device.</summary>
    private static async Task<string> RequestVerifiedDeviceID(byte[] data, CancellationToken token)
    {
        for (int pause = FirstPause; ; pause += FirstPause)
        {
            var answer = await HublineAnswer.Post(HublineCoreConfig.CGI_ROOT + "/verify_device", HublineAnswer.Bytes(data));
            if (answer.Read(LogSrvVerifyDeviceIDRsp.Parser, s_logger, "[VerifyDevice]") is { VerifyResult: DeviceVerifyResult.New or DeviceVerifyResult.Update } reply)
                return reply.DeviceID;
            await Awaiters.Seconds(pause, token);
        }
    }

    internal static string GetCPUArchType(string processor, bool is64Bit) =>
        processor.Contains("ARM", StringComparison.OrdinalIgnoreCase) ? is64Bit ? "ARM64" : "ARM" : is64Bit ? "x86_64" : "x86";

    public static DeviceInfo GetDeviceInfo() => new()
    {
        OSType = OSType.Android,
        OSVersion = RuntimeInformation.OSDescription,
        Model = RuntimeInformation.RuntimeIdentifier,
        SDKInt = AndroidSDKInt,
        IDFV = "N/A",
        CPUInfo = new CPUInfo { CoreNum = Environment.ProcessorCount, ArchType = CPUArchType },
        MemoryInfo = new MemoryInfo { MemTotal = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20 },
        ScreenInfo = GetScreenInfo(),
    };

    /// <summary>The picture, of which nothing is cut out.</summary>
    private static ScreenInfo GetScreenInfo()
    {
        var size = Utils.GetResolution();
        var (width, height) = ((long)size.X, (long)size.Y);
        return new ScreenInfo
        {
            ResWidth = width, ResHeight = height, InsetTop = height, InsetWidth = width, InsetHeight = height,
            HasNavigationBar = HublineCoreNative.Instance.GetHasNavigationBar(),
        };
    }

    public static AppInfo GetAppInfo() => new()
    {
        VersionCode = ApplicationVersionCode,
        VersionName = ApplicationVersionName,
        ChannelID = HublineCoreNative.Instance.ReadApplicationMetaData("tk_channel") ?? "unknown",
        SDKVersion = NetStatPlugin.VERSION_NAME,
    };
}
