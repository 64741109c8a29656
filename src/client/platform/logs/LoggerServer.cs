using System.Collections;
using System.Globalization;
using System.Text;

namespace Snoutkin.Client;

/// <summary>
/// Keeps the log in files that support can ask for: once a second what came since goes to the current file. A file ends when it
/// is large or about to be sent.
/// </summary>
public sealed class LoggerServer : Component
{
    private const int MaxFileSize = 1_048_576;

    /// <summary>What may wait while the disk takes nothing; older lines make room.</summary>
    private const int MaxWaiting = 4 * MaxFileSize;
    private static readonly TimeSpan LongestFlush = TimeSpan.FromSeconds(2);

    private readonly Lock _fileGate = new();
    private readonly Queue<string> _logQueue = new();
    private int _waiting, _mainThread;
    private int fileSize;
    private bool uploadTigger = true, flushTigger;
    private string _wirteFileName = "";

    private string FilePath => LoggerManager.GetLogFileName(_wirteFileName);

    protected override void Awake()
    {
        _mainThread = Environment.CurrentManagedThreadId;
        OnRegister();
        StartRoutine(OnSaveLogFile());
    }

    protected override void OnDestroy() => FoceFlush();

    private void OnRegister() => Log.Received += OnLogMessageReceivedHandle;
    private void UnRegister() => Log.Received -= OnLogMessageReceivedHandle;

    private void OnLogMessageReceivedHandle(LogLine line)
    {
        if (Environment.CurrentManagedThreadId != _mainThread)
            return;
        string text = Describe(line);
        _logQueue.Enqueue(text);
        _waiting += text.Length;
        while (_waiting > MaxWaiting)
            _waiting -= _logQueue.Dequeue().Length;
    }

    internal static string Describe(LogLine line)
    {
        string label = line.Level switch
        {
            LogLevel.Error => "[Warn]",
            LogLevel.Warning => "[Warning]",
            LogLevel.Exception => "[Exception]",
            _ => "[Log]",
        };
        return line.Trace.Length > 0 ? $"{label} {line.Text}\n{line.Trace}\n" : $"{label} {line.Text}\n";
    }

    /// <summary>The next name of this hour; an hour that ends starts no file by itself.</summary>
    internal static string GetSaveFileName()
    {
        string hour = Clock.LocalNow.ToString("yyyyMMddHH", CultureInfo.InvariantCulture);
        int index = DevicePrefs.GetString(LoggerManager.LOG_TIME_SPAN) == hour ? DevicePrefs.GetInt(LoggerManager.LOG_TIME_SPAN_INDEX) + 1 : 1;
        DevicePrefs.SetString(LoggerManager.LOG_TIME_SPAN, hour);
        DevicePrefs.SetInt(LoggerManager.LOG_TIME_SPAN_INDEX, index);
        return string.Create(CultureInfo.InvariantCulture, $"{hour}_{index:D2}.t9");
    }

    private IEnumerator OnSaveLogFile()
    {
        while (true)
        {
            if (uploadTigger || fileSize > MaxFileSize)
                (_wirteFileName, fileSize, uploadTigger) = (GetSaveFileName(), 0, false);
            if (_logQueue.Count > 0)
            {
                string text = TakeWaiting(), path = FilePath;
                var writing = new Background<int>(() => Append(path, text));
                yield return writing.Done;
                fileSize += writing.Result;
                if (writing.Error != null)
                    PutBack(text);
            }
            yield return Wait.RealSeconds(LoggerManager.LOG_STORAGE_INTERVAL / 1000f);
        }
    }

    private string TakeWaiting()
    {
        string text = string.Concat(_logQueue);
        _logQueue.Clear();
        _waiting = 0;
        return text;
    }

    /// <summary>The disk took nothing: these lines go before the newer ones with the next attempt.</summary>
    private void PutBack(string text)
    {
        string newer = TakeWaiting();
        _logQueue.Enqueue(text);
        _logQueue.Enqueue(newer);
        _waiting = text.Length + newer.Length;
    }

    private int Append(string path, string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        lock (_fileGate)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using var file = new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
            file.Write(bytes);
        }
        return bytes.Length;
    }

    /// <summary>Writes what is left, at once because no frame may follow, and records nothing more in this run.</summary>
    public void FoceFlush()
    {
        if (flushTigger)
            return;
        flushTigger = true;
        UnRegister();
        StopAllRoutines();
        // Another thread may still be writing the lines before these.
        if (_logQueue.Count == 0 || !_fileGate.TryEnter(LongestFlush))
            return;
        try
        {
            if (_wirteFileName.Length == 0)
                _wirteFileName = GetSaveFileName();
            Append(FilePath, TakeWaiting());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[LoggerServer] the last lines are lost: {e.Message}");
        }
        finally
        {
            _fileGate.Exit();
        }
    }

    /// <summary>The file is about to be sent: what comes now goes into another one.</summary>
    public void UploadHandle(string fileName) => uploadTigger |= fileName == _wirteFileName;
}
