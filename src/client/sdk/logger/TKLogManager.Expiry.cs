namespace Snoutkin.Client;

// Old files make room, before each new one.
public sealed partial class TKLogManager
{
    private const int MostFiles = 64;
    private static readonly TimeSpan LongestKept = TimeSpan.FromDays(7);

    internal static void DeleteExpiredAndEmptyLogFiles(string logDir, DateTime now)
    {
        long keepAfterTimeNumValue = ToCompareNumber(now - LongestKept);
        var kept = FilesIn(logDir).Where(file => !DeleteIfExpiredOrEmpty(file, keepAfterTimeNumValue)).ToList();
        foreach (var file in kept.OrderByDescending(static file => file.LastWriteTimeUtc).Skip(MostFiles - 1))
            Try(file, "old");
    }

    /// <returns>Whether it is gone.</returns>
    private static bool DeleteIfExpiredOrEmpty(FileInfo fileInfo, long keepAfterTimeNumValue)
    {
        string? reason = fileInfo.Length == 0 ? "empty" : ParseLoggerFileName(fileInfo.Name) is > 0 and var hour && hour < keepAfterTimeNumValue ? "expired" : null;
        if (reason != null)
            Try(fileInfo, reason);
        return reason != null;
    }

    /// <summary>A file that another program holds must not keep the next one from being opened.</summary>
    private static void Try(FileInfo file, string reason) => Log.Guard(() => DeleteLogFileForReason(file, reason), nameof(TKLogManager));
}
