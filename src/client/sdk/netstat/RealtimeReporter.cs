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
        var records = new Queue<MsgToWrite>(MsgQueue.Headers());
        while (true)
        {
            int count = queue.count;
            if (count > 0 && (count >= config.MaxCached || TKTimeUtils.GetUptime() - lastUploadTime >= config.MaxDelay))
            {
                while (queue.Shift() is { } record)
                    records.Enqueue(record);
                var batch = new MemoryStream();
                while (records.TryDequeue(out var record))
                    batch.Write(await record.ToBytes(token));
                for (int pause = RetryStep; !await NetStatSessionMgr.Instance.ReportByHTTP(ctx, batch.ToArray(), config.Endpoint); pause += RetryStep)
                    await Awaiters.Milliseconds(pause, token);
                lastUploadTime = TKTimeUtils.GetUptime();
            }
            await Awaiters.Milliseconds(PauseMilliseconds, token);
        }
    }
}
