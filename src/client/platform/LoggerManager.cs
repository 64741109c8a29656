namespace Snoutkin.Client;

/// <summary>Keeps the log files of this client.</summary>
public sealed class LoggerManager : ObjectSingleton<LoggerManager>
{
    public void StartUp() { }
    public void FlushWriteLog() { }

    /// <summary>The names of today's files, the oldest first.</summary>
    public List<string> GetTodayLogFileList() => [];

    /// <summary>Tells the server which files there are.</summary>
    public void ReportFileNames() { }

    /// <param name="files">Names with commas between them.</param>
    /// <param name="callback">Gets the numbers under which the files were stored.</param>
    public void ReportLogFileByNames(string files, Action<string>? callback) => callback?.Invoke("");
}
