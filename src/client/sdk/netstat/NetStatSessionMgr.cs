using System.Globalization;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Sends statistics to the log server, with the numbers by which it knows what it has.</summary>
public sealed class NetStatSessionMgr
{
    private const int UploadSeconds = 300;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<NetStatSessionMgr>();

    private long _uploadedMaxSeq;

    public static NetStatSessionMgr Instance => TKSingleton.GetInstance<NetStatSessionMgr>();

    /// <summary>The highest number that the server has.</summary>
    public long uploadedMaxSeq
    {
        get => Volatile.Read(ref _uploadedMaxSeq);
        set => Volatile.Write(ref _uploadedMaxSeq, value);
    }

    public long nextUploadSeq => uploadedMaxSeq + 1;

    /// <returns>Whether the server has it now.</returns>
    public async Task<bool> UploadLogFile(HublineContext ctx, string logFilePath)
    {
        string seq = nextUploadSeq.ToString(CultureInfo.InvariantCulture);
        string address = await Sign(ctx, HublineCoreConfig.CGI_ROOT + "/log_report", seq);
        var body = new StreamContent(new FileStream(logFilePath, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete))
        {
            Headers = { ContentType = new("application/octet-stream") },
        };
        var answer = await HublineAnswer.Post(address, body, UploadSeconds);
        return answer.Read(LogSrvUploadFileRsp.Parser, s_logger, "[UploadLogFile]") is { Head.Code: 0 } reply && Accept(reply.Seq);
    }

    public async Task<bool> ReportByHTTP(HublineContext ctx, byte[] data, string endPoint)
    {
        var answer = await HublineAnswer.Post(await Sign(ctx, endPoint), HublineAnswer.Bytes(data));
        return answer.Read(LogSrvEventReportRsp.Parser, s_logger, "[ReportEventByHTTP]") is { Head.Code: 0 } reply && Accept(reply.Seq);
    }

    private bool Accept(long seq)
    {
        uploadedMaxSeq = Math.Max(uploadedMaxSeq, seq);
        return true;
    }

    /// <summary>The check sum shows that the sender knows the app's secret, without telling it.</summary>
    private static async Task<string> Sign(HublineContext ctx, string address, string seq = "")
    {
        var config = ctx.config ?? throw new InvalidOperationException("no log server is set");
        string token = ctx.sessionMgr.accessToken, device = await TKDeviceInfo.DeviceID;
        string sum = TKCryptoUtils.MD5EncodeString32(config.appId + config.appSecret + token + device + seq);
        return $"{address}?AccessToken={token}&DeviceID={device}{(seq.Length > 0 ? "&UploadSeq=" + seq : "")}&CheckSum={sum}";
    }
}
