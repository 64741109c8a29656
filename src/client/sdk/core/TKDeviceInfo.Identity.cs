using System.Globalization;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

// The device's name: the log server gives it, and tells by it and by what the system knows of itself whether it knows the device.
public sealed partial class TKDeviceInfo
{
    private const int FirstPause = 10;

    private static Func<string>? s_deviceIDFactory;

    /// <summary>Whoever has a name for this device already says so before the kit first asks; an empty one does not count.</summary>
    public static void SetDeviceIDProvider(Func<string>? provider) => s_deviceIDFactory = provider;

    private static Task<string> GetDeviceID(CancellationToken token) =>
        s_deviceIDFactory?.Invoke() is { Length: > 0 } known ? Task.FromResult(known) : GetDeviceIDForAndroid(token);

    private static async Task<string> GetDeviceIDForAndroid(CancellationToken token)
    {
        var native = HublineCoreNative.Instance;
        var request = new LogSrvVerifyDeviceIDReq
        {
            OSType = OSType.Android,
            OSVersion = AndroidSDKInt.ToString(CultureInfo.InvariantCulture),
            DeviceID = native.GetCachedDeviceId() ?? "",
            AndroidParam = GetIdentifiers(native),
        };
        string id = await RequestVerifiedDeviceID(TKProtoUtils.EncodeMessage(request), token);
        native.SetCachedDeviceId(id);
        return id;
    }

    /// <summary>All of it stays empty where the system has no such names.</summary>
    internal static AndroidParamType GetIdentifiers(IHublineCoreNative native)
    {
        var advertising = JsonUtils.Parse(native.GetAdverticingIdInfo());
        var hardware = JsonUtils.Parse(native.GetHardwareInfo());
        return new AndroidParamType
        {
            GAID = JsonUtils.GetString(advertising, "advertisingId"),
            ADID = Attribution.Service.DeviceId is { Length: > 0 } id ? id : native.GetAdjustId(),
            AndroidID = JsonUtils.GetString(hardware, "androidId"),
            BuildSerial = JsonUtils.GetString(hardware, "SERIAL"),
            FingerPrint = new DeviceFingerPrint
            {
                Board = JsonUtils.GetString(hardware, "BOARD"),
                Brand = JsonUtils.GetString(hardware, "BRAND"),
                Device = JsonUtils.GetString(hardware, "DEVICE"),
                Display = JsonUtils.GetString(hardware, "DISPLAY"),
                Hardware = JsonUtils.GetString(hardware, "HARDWARE"),
                Manufacturer = JsonUtils.GetString(hardware, "MANUFACTURER"),
                Model = JsonUtils.GetString(hardware, "MODEL"),
                Product = JsonUtils.GetString(hardware, "PRODUCT"),
            },
        };
    }

    /// <summary>Asks until the server accepts the device.</summary>
    private static async Task<string> RequestVerifiedDeviceID(byte[] data, CancellationToken token)
    {
        s_logger.Event("[VerifyDevice] using CGI root -> " + HublineCoreConfig.CGI_ROOT);
        for (int pause = FirstPause; ; pause += FirstPause)
        {
            var answer = await HublineAnswer.Post(HublineCoreConfig.CGI_ROOT + "/verify_device", HublineAnswer.Bytes(data));
            if (answer.Read(LogSrvVerifyDeviceIDRsp.Parser, s_logger, "[VerifyDevice]") is { VerifyResult: DeviceVerifyResult.New or DeviceVerifyResult.Update } reply)
                return reply.DeviceID;
            await Awaiters.Seconds(pause, token);
        }
    }
}
