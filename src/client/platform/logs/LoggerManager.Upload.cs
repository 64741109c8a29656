using System.Collections;
using System.Globalization;
using System.Text;
using Google.Protobuf;

namespace Snoutkin.Client;

// Sending files to support.
public sealed partial class LoggerManager
{
    /// <summary>Stands for a file that did not arrive.</summary>
    private const string Failed = "0";
    private const float LongestFile = 6, LongestBatch = 60;
    private const int UploadSeconds = 60;

    /// <summary>False while files are being sent.</summary>
    private bool isUploadComplete = true;

    private static bool CanTell => GameManager.Instance.gameSocket != null && GameManager.Instance.accPreLogin != null;

    /// <param name="files">Names with commas between them; none for those of today.</param>
    /// <param name="callback">Gets the numbers under which the files were stored, each with a comma behind it.</param>
    public void ReportLogFileByNames(string files, Action<string>? callback)
    {
        var names = files.Length == 0 ? GetTodayLogFileList() : [.. files.Split(',')];
        if (!isUploadComplete || names.Count == 0)
        {
            callback?.Invoke(Failed);
            return;
        }
        isUploadComplete = false;
        // The files arrive also when the player logs out meanwhile.
        CoroutineProxy.StartWithoutStop(SendBatch(names, callback));
    }

    private IEnumerator SendBatch(List<string> names, Action<string>? callback)
    {
        var stored = new List<string>();
        foreach (string name in names)
        {
            if (_loggerServer.IsAlive())
                _loggerServer.UploadHandle(name);
            CoroutineProxy.StartWithoutStop(ReadNUploadLogFile(name, stored.Add));
        }
        double end = GameTime.UnscaledNow + LongestBatch;
        yield return Wait.Until(() => stored.Count == names.Count || GameTime.UnscaledNow >= end);
        isUploadComplete = true;
        Debug.Log($"{logTag} {stored.Count(static id => id != Failed)} of {names.Count} log files sent");
        callback?.Invoke(string.Concat(stored.Select(static id => id + ",")));
    }

    /// <param name="fileName">It may come from outside: only what lies in the folder of the logs is read.</param>
    private static IEnumerator ReadNUploadLogFile(string fileName, Action<string> callback)
    {
        if (!FileNamesNow().Contains(fileName))
        {
            Debug.Log($"{logTag} no such log file");
            callback(Failed);
            yield break;
        }
        string path = GetLogFileName(fileName);
        var reading = new Background<byte[]>(() => new WebForm { { "log", DescribeFile(path) } }.ToBytes());
        yield return reading.Done;
        if (reading.Result is not { } form)
        {
            Debug.Log($"{logTag} {reading.Error?.Message}");
            callback(Failed);
            yield break;
        }
        string? id = null;
        CoroutineProxy.StartWithoutStop(UploadLog(form, fileName, stored => id = stored));
        double end = GameTime.UnscaledNow + LongestFile;
        yield return Wait.Until(() => id != null || GameTime.UnscaledNow >= end);
        callback(id ?? Failed);
    }

    /// <summary>A table with a row for each line. Lines hold what players call themselves, so none of it may become markup.</summary>
    internal static string DescribeFile(string path)
    {
        var text = new StringBuilder();
        using var file = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        while (file.ReadLine() is { } line)
            text.Append("<tr>\n<td class=\"level\"></td><td class=\"msg\"><pre> ").Append(line.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;")).Append("</pre></td>\n</td></tr>\n");
        return text.ToString();
    }

    private static IEnumerator UploadLog(byte[] form, string fileName, Action<string> callback)
    {
        using var call = WebCall.Send(new WebPost(GameConfig.LogReportCgi, form, "application/x-www-form-urlencoded", [], UploadSeconds));
        yield return Wait.Until(() => call.IsDone);
        if (!NetworkUtils.IsWebRequestSuccess(call))
        {
            Debug.Log($"{logTag} Upload failed err: {call.Error}");
            callback(Failed);
            yield break;
        }
        string id = Encoding.UTF8.GetString(call.Bytes);
        Debug.Log($"{logTag} Upload complete, FILE ID ====> {id}");
        callback(id);
        ReportLogId(id, fileName);
    }

    /// <summary>Tells the game server which file lies under which number.</summary>
    private static void ReportLogId(string logId, string fileName)
    {
        if (CanTell && long.TryParse(logId, NumberStyles.Integer, CultureInfo.InvariantCulture, out long id))
            Tell<GameReportRsp>(CMD.GameClientReportReq, new GameReportReq { LogId = id, LogFile = fileName });
    }

    private static void ReportFileName(string fileNames)
    {
        if (CanTell)
            Tell<GameReportFileNameRsp>(CMD.GameClientFileNamesReq, new GameReportFileNameReq { LogFileNames = fileNames });
    }

    private static void Tell<T>(CMD command, IMessage report) where T : class, IMessage =>
        CoroutineProxy.Start(GameSocket.Ask<T>(command, report, static _ => { }, isTold: false));
}
