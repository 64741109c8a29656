using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What all requests share: their common fields, their addresses, and what the player hears when one fails.</summary>
public static class NetworkUtils
{
    private const string BadNetworkKey = "Common.BadNetwork.Tips{0}";
    private const int BadNetworkTexts = 4;

    private static int s_reqIndex;

    /// <summary>No usable answer came.</summary>
    public static void BadNetwork() => Tell(GetBadNetworkText());

    /// <summary>The log shows what the player saw.</summary>
    internal static void Tell(string text)
    {
        Debug.LogWarning("[NetworkUtils] toast: " + text);
        TopTip.Show(text);
    }

    internal static string GetBadNetworkText() =>
        Language.GetText(StringUtils.Format(BadNetworkKey, Random.Shared.Next(1, BadNetworkTexts + 1)), true);

    /// <summary>An answer on the game socket carries a result code other than 0.</summary>
    public static void ResultErrHandle(int errorCode)
    {
        string text = Language.GetText("ERROR." + errorCode.ToString(CultureInfo.InvariantCulture), true);
        Tell(text.Length > 0 ? text : $"Error: {errorCode}");
    }

    /// <summary>What a request step says when it was not answered with success.</summary>
    public static void ReportFailure(RspHead? head)
    {
        if (head == null)
            BadNetwork();
        else if (head.Code != 0)
            ResultErrHandle(head.Code);
    }

    /// <summary>Puts the common fields behind those of the feature; called twice, they are there twice.</summary>
    public static WebForm AddDefaultFields(WebForm? form)
    {
        form ??= [];
        form.Add("_mtkey", NetworkParam.MtKey);
        form.Add("_skey", NetworkParam.Skey);
        form.Add("_uid", NetworkParam.Uid);
        form.Add("_version", NetworkParam.Version);
        form.Add("_device", NetworkParam.Device);
        form.Add("_channel", NetworkParam.Channel);
        form.Add("_lan", NetworkParam.CurrentLanguage);
        form.Add("_reversion", GameConfig.Reversion);
        form.Add("deviceToken", DevicePrefs.GetString(PrefsKeys.DeviceToken));
        return form;
    }

    public static void AddDefaultProtoFields(Pb.Rpc packet, Pb.CMD cmd)
    {
        var head = packet.Head ??= new Pb.RpcHead();
        head.Cmd = (int)cmd;
        head.Seq = GetReqIndex();
        head.Time = Utils.ConvertUTCDateTimeMillisecond(Clock.UtcNow);
        head.MtKey = NetworkParam.MtKey;
        head.Skey = NetworkParam.Skey;
        head.UID = NetworkParam.Uid.ToString(CultureInfo.InvariantCulture);
        Debug.Log("rpc head", head.Cmd, head.Seq, head.Time, head.UID);
    }

    /// <summary>Counts the older-style requests of this process.</summary>
    public static int GetReqIndex() => ++s_reqIndex;

    public static string GetFinalUrl(string path) => NetworkParam.CgiBaseUrl + path + (path.EndsWith('/') ? "" : "/");

    /// <summary>An answer came, and it is no refusal of the web server.</summary>
    public static bool IsWebRequestSuccess(IWebCall? webRequest) =>
        webRequest is { IsDone: true, Error.Length: 0, Status: > 0 and (< 400 or > 599) };
}
