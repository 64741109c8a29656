using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Brings the statistics to the log server: at once where it wants that, else as numbered files, one after the other.</summary>
public sealed class NetStatWorker
{
    private const int PauseMilliseconds = 10_000, FirstRetry = 60, LongestRetry = 3600, MostFiles = 100;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<NetStatWorker>();

    private readonly CancellationTokenSource CTS = new();
    private int _isRunning;

    public static NetStatWorker Instance => TKSingleton.GetInstance<NetStatWorker>();

    private static string Folder => Path.Combine(HublineCoreConfig.APPLICATION_PERSISTENT_DATA_PATH, "hubline", "netstat");

    public static void DestroyInstance() => TKSingleton.DestroySingleton<NetStatWorker>()?.CTS.Cancel();

    /// <summary>After the login, once.</summary>
    public void Start(HublineContext ctx)
    {
        if (Interlocked.Exchange(ref _isRunning, 1) == 1)
            return;
        if (!NetStatConfig.IsStatEnabled)
            s_logger.Info("Network statistis is disabled!!");
        else if (NetStatConfig.ReportCfg is { } config)
            RealtimeReporter.Start(ctx, config);
        else
        {
            ctx.FinishBeforeEnd(AsyncUtils.RunAsync(() => new NetStatInfoWriter(Folder).RunLoop(CTS.Token)));
            AsyncUtils.RunAsync(() => Run(ctx, CTS.Token));
        }
    }

    private static async Task Run(HublineContext ctx, CancellationToken token)
    {
        while (true)
        {
            await TKNetworkWatcher.Instance.WaitAvaliable(token);
            try
            {
                await Pass(ctx, token);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                s_logger.Warn(e);
            }
            await Awaiters.Milliseconds(PauseMilliseconds, token);
        }
    }

    private static async Task Pass(HublineContext ctx, CancellationToken token)
    {
        if (!Directory.Exists(Folder))
            return;
        NumberFinished(Folder, NetStatSessionMgr.Instance.uploadedMaxSeq);
        foreach (var (_, path) in FilesBy(Folder, ".bin"))
        {
            for (int retryDelaySec = FirstRetry; !await NetStatSessionMgr.Instance.UploadLogFile(ctx, path); retryDelaySec = Math.Min(2 * retryDelaySec, LongestRetry))
                await Awaiters.Seconds(retryDelaySec, token);
            // By the file itself: a server that has lost its numbers would get it again and again.
            File.Delete(path);
        }
    }

    /// <summary>Finished files get the next numbers; when nobody takes them for long, the oldest make room.</summary>
    internal static void NumberFinished(string folder, long uploadedMaxSeq)
    {
        long maxSeq = Math.Max(uploadedMaxSeq, FilesBy(folder, ".bin").LastOrDefault().Number);
        foreach (var (_, path) in FilesBy(folder, ".tmp"))
        {
            if (new FileInfo(path).Length == 0)
                File.Delete(path);
            else
                File.Move(path, Path.Combine(folder, (++maxSeq).ToString(CultureInfo.InvariantCulture) + ".bin"));
        }
        foreach (var (_, path) in FilesBy(folder, ".bin").SkipLast(MostFiles))
            File.Delete(path);
    }

    private static List<(long Number, string Path)> FilesBy(string folder, string end) =>
    [
        .. Directory.EnumerateFiles(folder, "*" + end)
            .Select(static path => (Number: long.TryParse(Path.GetFileNameWithoutExtension(path), NumberStyles.None, CultureInfo.InvariantCulture, out long number) ? number : -1, path))
            .Where(static file => file.Number >= 0).OrderBy(static file => file.Number),
    ];
}
