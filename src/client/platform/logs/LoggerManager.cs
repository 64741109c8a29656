using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Keeps the log files of this client, and sends them to support when the server or the player asks for it.</summary>
public sealed partial class LoggerManager : ObjectSingleton<LoggerManager>
{
    public const string LOG_TIME_SPAN = nameof(LOG_TIME_SPAN);
    public const string LOG_TIME_SPAN_INDEX = nameof(LOG_TIME_SPAN_INDEX);

    /// <summary>Milliseconds between two writes.</summary>
    public const int LOG_STORAGE_INTERVAL = 1000;

    private const string logTag = "[LoggerManager]";
    private const string FileEnd = ".t9";

    /// <summary>Seconds.</summary>
    private const int MAX_TIME_LOG_FILE_KEEP = 432_000;

    private LoggerServer? _loggerServer;

    private static string LOG_STORAGE_DIR => DataFolder.File("SnoutkinLogs");

    /// <summary>All players of a device share the files.</summary>
    private static string GetOwnerPlayerUID() => "9999";

    private static string OwnerFolder => Path.Combine(LOG_STORAGE_DIR, GetOwnerPlayerUID());

    public static string GetLogFileName(string fileName) => Path.Combine(OwnerFolder, fileName);

    public void StartUp()
    {
        if (_loggerServer.IsAlive())
            return;
        string folder = LOG_STORAGE_DIR;
        var now = Clock.LocalNow;
        _ = new Background<bool>(() => DeleteExpiredLogFiles(folder, now));
        _loggerServer = new Node(nameof(LoggerServer), Stage.Root).Add<LoggerServer>();
    }

    /// <summary>Ends the recording for this run.</summary>
    public void FlushWriteLog()
    {
        if (_loggerServer.IsAlive())
            _loggerServer.FoceFlush();
    }

    /// <summary>A clock that was turned back must not keep files for ever, so the distance counts in both directions.</summary>
    internal static bool DeleteExpiredLogFiles(string logDir, DateTime now)
    {
        if (!Directory.Exists(logDir))
            return false;
        foreach (string path in Directory.EnumerateDirectories(logDir).SelectMany(static folder => Directory.EnumerateFiles(folder, "*" + FileEnd)))
        {
            var file = new FileInfo(path);
            if (file.Length == 0 || (now - file.CreationTime).Duration().TotalSeconds >= MAX_TIME_LOG_FILE_KEEP)
                Log.Guard(file.Delete, nameof(LoggerManager));
        }
        return true;
    }

    private static IEnumerable<string> FileNamesNow() =>
        Directory.Exists(OwnerFolder) ? Directory.EnumerateFiles(OwnerFolder, "*" + FileEnd).Select(static path => Path.GetFileName(path)) : [];

    /// <summary>All files, with commas between them.</summary>
    public static string GetLogFileNames() => string.Join(',', FileNamesNow());

    /// <summary>The names of today's files, the oldest first.</summary>
    public List<string> GetTodayLogFileList()
    {
        string today = Clock.LocalNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        return [.. FileNamesNow().Where(name => name.Contains(today, StringComparison.Ordinal)).OrderBy(CountFileName)];
    }

    /// <summary>Hour and index as one number.</summary>
    private static long CountFileName(string fileName) =>
        long.TryParse(Path.GetFileNameWithoutExtension(fileName).Replace("_", ""), NumberStyles.None, CultureInfo.InvariantCulture, out long count) ? count : 0;

    /// <summary>Tells the server which files there are.</summary>
    public void ReportFileNames() => ReportFileName(GetLogFileNames());
}
