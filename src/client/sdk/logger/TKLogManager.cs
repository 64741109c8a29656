using System.Globalization;
using System.Text.RegularExpressions;

namespace Snoutkin.Client;

/// <summary>
/// The files of the captured log: a folder for each player, a file for each hour, scrambled so that nobody reads them by the way.
/// One loop writes them, another one sends them to the log server when it asks.
/// </summary>
public sealed partial class TKLogManager
{
    private const string PERSIST_KEY_LAST_LOGIN_PLAYER_UID = nameof(PERSIST_KEY_LAST_LOGIN_PLAYER_UID),
        PERSIST_KEY_LAST_LOGIN_PLATFORM = nameof(PERSIST_KEY_LAST_LOGIN_PLATFORM),
        PERSIST_KEY_LAST_LOGIN_ENV = nameof(PERSIST_KEY_LAST_LOGIN_ENV),
        PERSIST_KEY_LOG_TIME_SPAN = nameof(PERSIST_KEY_LOG_TIME_SPAN),
        PERSIST_KEY_LOG_TIME_SPAN_INDEX = nameof(PERSIST_KEY_LOG_TIME_SPAN_INDEX),
        PERSIST_KEY_LOG_UPLOAD_FAILED_COUNT_ = nameof(PERSIST_KEY_LOG_UPLOAD_FAILED_COUNT_);
    private const string FileEnd = ".t9";

    private static readonly ITKLogger s_logger = TKLogger.GetLogger<TKLogManager>();

    private readonly HublineContext ctx;
    private readonly ITKLogReceiver logReceiver;
    private readonly CancellationTokenSource cts = new();

    // Each wakes one of the loops.
    private readonly SemaphoreSlim flushToFileTrigger = new(0), uploadFilesTrigger = new(0);

    private volatile bool _isFlushAsked, _isUploadAsked;
    private volatile string? _gamePlayerUID;
    private long _uploadTimeStart, _uploadTimeEnd;
    private bool isWorkerRunning;

    public TKLogManager(HublineContext ctx)
    {
        this.ctx = ctx;
        logReceiver = new TKLogReceiver(() => Wake(flushToFileTrigger));
    }

    /// <summary>Nothing while nobody is logged in.</summary>
    public string? gamePlayerUID => _gamePlayerUID;
    public string? gamePlatform { get; private set; }
    public string? gameEnvironment { get; private set; }

    /// <summary>The hours that the server wants, in Unix milliseconds; 0 for none.</summary>
    public long uploadTimeStart => Volatile.Read(ref _uploadTimeStart);
    public long uploadTimeEnd => Volatile.Read(ref _uploadTimeEnd);

    public void StartReceiving() => logReceiver.StartReceiving();

    public void StartWorker()
    {
        if (isWorkerRunning)
            return;
        isWorkerRunning = true;
        ctx.FinishBeforeEnd(AsyncUtils.RunAsync(() => WorkerLoop(cts.Token)));
        AsyncUtils.RunAsync(() => CheckUploadWorkerLoop(cts.Token));
    }

    /// <summary>Ends both loops; the writer writes what is left.</summary>
    public void StopWorker()
    {
        isWorkerRunning = false;
        cts.Cancel();
    }

    public void Destroy()
    {
        logReceiver.StopReceiveing();
        StopWorker();
    }

    /// <summary>Support wants to see these hours, the running one up to this moment.</summary>
    public void SetUploadWindow(long start, long end)
    {
        Volatile.Write(ref _uploadTimeStart, start);
        Volatile.Write(ref _uploadTimeEnd, end);
        if (start <= 0 || end <= 0)
            return;
        _isUploadAsked = true;
        Wake(flushToFileTrigger);
    }

    public void OnGamePlayerLogin(string uid, string platform, string environment)
    {
        (_gamePlayerUID, gamePlatform, gameEnvironment) = (uid, platform, environment);
        DevicePrefs.SetString(PERSIST_KEY_LAST_LOGIN_PLAYER_UID, uid);
        DevicePrefs.SetString(PERSIST_KEY_LAST_LOGIN_PLATFORM, platform);
        DevicePrefs.SetString(PERSIST_KEY_LAST_LOGIN_ENV, environment);
        Wake(flushToFileTrigger);
    }

    /// <summary>The files go on belonging to whoever was here last.</summary>
    public void OnGamePlayerLogout() => (_gamePlayerUID, gamePlatform, gameEnvironment) = (null, null, null);

    public void FlushToFile()
    {
        s_logger.Debug("Flush");
        _isFlushAsked = true;
        Wake(flushToFileTrigger);
    }

    private static void Wake(SemaphoreSlim trigger)
    {
        if (trigger.CurrentCount == 0)
            trigger.Release();
    }

    /// <summary>The hour in a file's name as one number; 0 for a file of somebody else.</summary>
    internal static long ParseLoggerFileName(string fileName) =>
        FileNamePattern().Match(fileName) is { Success: true } match ? long.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture) : 0;

    [GeneratedRegex(@"([0-9]{10})_[0-9]+.*\.")]
    private static partial Regex FileNamePattern();

    private static string HourOf(DateTime time) => time.ToString("yyyyMMddHH", CultureInfo.InvariantCulture);
    private static long ToCompareNumber(DateTime time) => long.Parse(HourOf(time), CultureInfo.InvariantCulture);

    private static DirectoryInfo GetOrCreateDirectory(string dirPath) => TKFileUtils.GetOrCreatePersistDirectory(dirPath);

    private static List<FileInfo> FilesIn(string folder) =>
        Directory.Exists(folder) ? [.. new DirectoryInfo(folder).EnumerateFiles("*" + FileEnd, SearchOption.AllDirectories)] : [];

    private static void DeleteLogFileForReason(FileInfo logFileInfo, string reason)
    {
        s_logger.Event($"Delete {reason} log file -> {logFileInfo.Name}");
        logFileInfo.Delete();
        DevicePrefs.DeleteKey(PERSIST_KEY_LOG_UPLOAD_FAILED_COUNT_ + logFileInfo.Name);
    }
}
