using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Brings the statistics to the log server: at once where it wants that, else as numbered files, one after the other.</summary>
public sealed class NetStatWorker
{
    private const int PauseMilliseconds = 10_000, FirstRetry = 60, LongestRetry = 3600, MostFiles = 100;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<NetStatWorker>();

    private readonly CancellationTokenSource CTS = new();
    private int _isRunning;
    private long _lastMaxSeq;
    private bool _isStoragePathPrinted;

    public static NetStatWorker Instance => TKSingleton.GetInstance<NetStatWorker>();

    private static string Folder => Path.Combine(HublineCoreConfig.APPLICATION_PERSISTENT_DATA_PATH, "hubline", "netstat");

    public static void DestroyInstance() => TKSingleton.DestroySingleton<NetStatWorker>()?.CTS.Cancel();

    /// <summary>After the login, once.</summary>
    public void Start(HublineContext ctx)
    {
        if (Interlocked.Exchange(ref _isRunning, 1) == 1)
            return;
        s_logger.Info("Main worker started");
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

    private async Task Run(HublineContext ctx, CancellationToken token)
    {
        while (!token.IsCancellationRequested)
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
            s_logger.Debug("zzzZZZ .. 10s");
            await Awaiters.Milliseconds(PauseMilliseconds, token);
        }
    }

    private async Task Pass(HublineContext ctx, CancellationToken token)
    {
        string folder = PrepareStorageDir().FullName;
        long maxSeq = NumberFinished(folder, NetStatSessionMgr.Instance.uploadedMaxSeq);
        if (maxSeq != _lastMaxSeq)
            s_logger.Debug($"Current max sequence is {_lastMaxSeq = maxSeq}");
        foreach (var (_, path) in FilesBy(folder, ".bin"))
            await Upload(ctx, path, token);
    }

    private DirectoryInfo PrepareStorageDir()
    {
        if (File.Exists(Folder))
        {
            s_logger.Debug("ReCreate directory hubline/netstat");
            File.Delete(Folder);
        }
        var folder = TKFileUtils.GetOrCreatePersistDirectory(Folder);
        if (!_isStoragePathPrinted)
            s_logger.Info("Storage directory hubline/netstat");
        _isStoragePathPrinted = true;
        return folder;
    }

    /// <summary>As often as it takes: the files behind it wait.</summary>
    private static async Task Upload(HublineContext ctx, string path, CancellationToken token)
    {
        for (int retryDelaySec = FirstRetry; ; retryDelaySec = Math.Min(2 * retryDelaySec, LongestRetry))
        {
            bool isUploadSuccess = await NetStatSessionMgr.Instance.UploadLogFile(ctx, path);
            if (isUploadSuccess)
                break;
            s_logger.Debug($"Upload failed, sleep {retryDelaySec}s before retry");
            await Awaiters.Seconds(retryDelaySec, token);
        }
        s_logger.Info("Upload success -> " + Path.GetFileName(path));
        // At once, not by its number: a server that has lost its numbers would get it again and again.
        File.Delete(path);
    }

    /// <summary>Finished files get the next numbers; when nobody takes them for long, the oldest make room.</summary>
    /// <returns>The highest number there is.</returns>
    internal static long NumberFinished(string folder, long uploadedMaxSeq)
    {
        long maxSeq = Math.Max(uploadedMaxSeq, FilesBy(folder, ".bin").LastOrDefault().Number);
        foreach (var (_, path) in FilesBy(folder, ".tmp"))
        {
            if (new FileInfo(path).Length == 0)
            {
                s_logger.Debug("Delete empty file " + Path.GetFileName(path));
                File.Delete(path);
                continue;
            }
            string name = (++maxSeq).ToString(CultureInfo.InvariantCulture) + ".bin";
            File.Move(path, Path.Combine(folder, name));
            s_logger.Debug($"Rename temp file {Path.GetFileName(path)} -> {name}");
        }
        var files = FilesBy(folder, ".bin");
        for (int i = 0; i < files.Count; i++)
        {
            // A program that ended between the answer and the deletion has left files that the server has.
            if (files[i].Number > uploadedMaxSeq && i >= files.Count - MostFiles)
                continue;
            File.Delete(files[i].Path);
            s_logger.Info("Delete uploaded file -> " + Path.GetFileName(files[i].Path));
        }
        return maxSeq;
    }

    private static List<(long Number, string Path)> FilesBy(string folder, string end) =>
    [
        .. Directory.EnumerateFiles(folder, "*" + end)
            .Select(static path => (Number: long.TryParse(Path.GetFileNameWithoutExtension(path), NumberStyles.None, CultureInfo.InvariantCulture, out long number) ? number : -1, path))
            .Where(static file => file.Number >= 0).OrderBy(static file => file.Number),
    ];
}
