using System.Globalization;

namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Sends statistics to the log server, with the numbers by which it knows what it has. One file and one report at a time.</summary>
public sealed class NetStatSessionMgr
{
    private const int UploadSeconds = 300;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<NetStatSessionMgr>();

    private readonly Lock _gate = new();
    private Task<bool>? _uploadCompletionSource, _evtReportCompletionSource;
    private string _uploadingFilePath = "";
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
    public Task<bool> UploadLogFile(HublineContext ctx, string logFilePath)
    {
        if (!ctx.sessionMgr.isLoggedIn)
        {
            s_logger.Debug("[UploadLogFile] not logged in");
            return Task.FromResult(false);
        }
        lock (_gate)
        {
            if (_uploadCompletionSource is { IsCompleted: false } running)
            {
                bool isSame = _uploadingFilePath == logFilePath;
                s_logger.Debug(isSame ? "[UploadLogFile] reuse upload completion source" : "[UploadLogFile] busy uploading another file");
                return isSame ? running : Task.FromResult(false);
            }
            s_logger.Debug("[UploadLogFile] send upload request...");
            _uploadingFilePath = logFilePath;
            return _uploadCompletionSource = Upload(ctx, logFilePath);
        }
    }

    private async Task<bool> Upload(HublineContext ctx, string logFilePath)
    {
        string seq = nextUploadSeq.ToString(CultureInfo.InvariantCulture);
        string address = await Sign(ctx, HublineCoreConfig.CGI_ROOT + "/log_report", seq);
        var body = new StreamContent(new FileStream(logFilePath, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete))
        {
            Headers = { ContentType = new("application/octet-stream") },
        };
        return OnUploadFinished(await HublineAnswer.Post(address, body, UploadSeconds));
    }

    private bool OnUploadFinished(HublineAnswer answer) =>
        answer.Read(LogSrvUploadFileRsp.Parser, s_logger, "[UploadLogFile]") is { Head.Code: 0 } reply && Accept(reply.Seq);

    /// <summary>Whoever comes while a report is on its way gets that one's end, and has to bring the data again.</summary>
    public Task<bool> ReportByHTTP(HublineContext ctx, byte[] data, string endPoint)
    {
        lock (_gate)
            return _evtReportCompletionSource is { IsCompleted: false } running ? running : _evtReportCompletionSource = Report(ctx, data, endPoint);
    }

    private async Task<bool> Report(HublineContext ctx, byte[] data, string endPoint) =>
        OnReportByHTTPFinished(await HublineAnswer.Post(await Sign(ctx, endPoint), HublineAnswer.Bytes(data)));

    private bool OnReportByHTTPFinished(HublineAnswer answer) =>
        answer.Read(LogSrvEventReportRsp.Parser, s_logger, "[ReportEventByHTTP]") is { Head.Code: 0 } reply && Accept(reply.Seq);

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
