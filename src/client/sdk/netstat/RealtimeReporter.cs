namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Sends records without a way over the disk, for servers that want to see things as they happen.</summary>
public static class RealtimeReporter
{
    private const int PauseMilliseconds = 1000, RetryStep = 5000;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger(nameof(RealtimeReporter));

    private static CancellationTokenSource? s_cts;

    public static void Start(HublineContext ctx, EventReportConfig config)
    {
        if (config.Proto != NetworkProto.Http || !HublineCoreConfig.IsSafe(config.Endpoint))
        {
            s_logger.Event("Event reporter config not found, disable realtime reporting.");
            return;
        }
        s_logger.Event("Realtime reporting worker started");
        var token = (s_cts = new CancellationTokenSource()).Token;
        AsyncUtils.RunAsync(() => RunLoop(ctx, config, token));
    }

    public static void Stop()
    {
        s_cts?.Cancel();
        s_cts = null;
    }

    private static async Task RunLoop(HublineContext ctx, EventReportConfig config, CancellationToken token)
    {
        var queue = MsgQueue.Instance;
        long lastUploadTime = TKTimeUtils.GetUptime();
        bool isHeadInfoReported = false;
        while (true)
        {
            int count = queue.count;
            if (count > 0 && (count >= config.MaxCached || TKTimeUtils.GetUptime() - lastUploadTime >= config.MaxDelay))
            {
                await Send(ctx, config, await TakeBatch(queue, isHeadInfoReported, token), token);
                isHeadInfoReported = true;
                lastUploadTime = TKTimeUtils.GetUptime();
            }
            await Awaiters.Milliseconds(PauseMilliseconds, token);
        }
    }

    private static async Task<byte[]> TakeBatch(MsgQueue queue, bool isHeadInfoReported, CancellationToken token)
    {
        var batch = new MemoryStream();
        foreach (var record in isHeadInfoReported ? [] : MsgQueue.Headers())
            await record.WriteTo(batch, token);
        int wroteCount = 0;
        for (; queue.Shift() is { } record; wroteCount++)
            await record.WriteTo(batch, token);
        s_logger.Debug($"Start reporting {wroteCount} records by {NetworkProto.Http}");
        return batch.ToArray();
    }

    private static async Task Send(HublineContext ctx, EventReportConfig config, byte[] batch, CancellationToken token)
    {
        for (int retryDelayTime = RetryStep; !await NetStatSessionMgr.Instance.ReportByHTTP(ctx, batch, config.Endpoint); retryDelayTime += RetryStep)
        {
            s_logger.Debug($"wait {retryDelayTime}ms for retry..");
            await Awaiters.Milliseconds(retryDelayTime, token);
        }
    }
}
