using System.Globalization;
using System.Text;

namespace Snoutkin.Client;

// The writer: the only one that takes lines out of the queue, and the only one that knows the open file.
public sealed partial class TKLogManager
{
    private const int LargestFile = 1 << 20, MostFilesAnHour = 100, MostFiles = 64, PauseAfterFailure = 10;

    /// <summary>Letters that fit into the buffer, whatever they are.</summary>
    private const int BufferSize = 16_384, MaxBufferChars = BufferSize / 3;
    private static readonly TimeSpan LongestKept = TimeSpan.FromDays(7);

    /// <summary>A program that is killed takes no more than this with it.</summary>
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(10);

    private FileStream? _file;
    private DateTime _fileHour;
    private string _ownerPlayerUID = "";
    private volatile string writingFileName = "";

    private async Task WorkerLoop(CancellationToken cancellationToken)
    {
        byte[] key = Encoding.ASCII.GetBytes(DeploymentKeys.Current.LogScrambleKey), buffer = new byte[BufferSize];
        try
        {
            await ctx.IsSetUp.WaitAsync(cancellationToken);
            _ownerPlayerUID = DevicePrefs.GetString(PERSIST_KEY_LAST_LOGIN_PLAYER_UID);
            while (true)
            {
                if (!TryWrite(buffer, key))
                    await Awaiters.Seconds(PauseAfterFailure, cancellationToken);
                else if (!await flushToFileTrigger.WaitAsync(LongestWait, cancellationToken))
                    _isFlushAsked = true;
            }
        }
        catch (OperationCanceledException)
        {
            // The program ends: whatever is left goes into the file now.
            _isFlushAsked = true;
            TryWrite(buffer, key);
            CloseFile();
        }
    }

    /// <returns>False when the disk takes nothing for now; the lines wait.</returns>
    private bool TryWrite(byte[] buffer, byte[] key)
    {
        bool isGood = false;
        try
        {
            ChangeOwner();
            isGood = logReceiver.receivedMessageCount == 0 || (!_isFlushAsked && !_isUploadAsked && !logReceiver.HasBatch) || WriteWaiting(buffer, key);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            s_logger.Warn(e);
            CloseFile();
        }
        _isFlushAsked = false;
        if (_isUploadAsked)
        {
            _isUploadAsked = false;
            CloseFile();
            Wake(uploadFilesTrigger);
        }
        return isGood;
    }

    /// <summary>Files from before the first login belong to whoever logs in.</summary>
    private void ChangeOwner()
    {
        if (gamePlayerUID is not { Length: > 0 } uid || uid == _ownerPlayerUID || !uid.All(char.IsAsciiLetterOrDigit))
            return;
        CloseFile();
        bool hadOwner = _ownerPlayerUID.Length > 0;
        _ownerPlayerUID = uid;
        if (hadOwner || !Directory.Exists(LOG_STORAGE_DIR))
            return;
        string folder = Directory.CreateDirectory(Path.Combine(LOG_STORAGE_DIR, uid)).FullName;
        foreach (string file in Directory.EnumerateFiles(LOG_STORAGE_DIR, "*" + FileEnd))
            File.Move(file, Path.Combine(folder, Path.GetFileName(file)), overwrite: false);
    }

    /// <returns>False when this hour has its files.</returns>
    private bool WriteWaiting(byte[] buffer, byte[] key)
    {
        if ((_file ??= OpenNextFile()) is not { } file)
            return false;
        bool isOutOfTimeSpan = false;
        while (logReceiver.PeekLogEntry() is { } entry)
        {
            isOutOfTimeSpan |= !IsLogInHourTime(entry.logTimeUtcMs, _fileHour);
            WriteLogMessage(entry.logMessage, file, buffer, key);
            logReceiver.DequeueLogEntry();
        }
        if (isOutOfTimeSpan || file.Length >= LargestFile)
            CloseFile();
        return true;
    }

    private static bool IsLogInHourTime(long timeUtcMs, DateTime hour) => TKTimeUtils.UnixMsToDateTime(timeUtcMs) - hour is { Ticks: >= 0, TotalHours: < 1 };

    private FileStream? OpenNextFile()
    {
        DeleteExpiredAndEmptyLogFiles(LOG_STORAGE_DIR, Clock.UtcNow);
        string folder = Directory.CreateDirectory(Path.Combine(LOG_STORAGE_DIR, _ownerPlayerUID)).FullName;
        while (GenerateNextFileName() is { } name)
        {
            string path = Path.Combine(folder, name);
            // The settings can be older than the files.
            if (File.Exists(path))
                continue;
            // Without a buffer of its own: what has been written is the system's, also when the program is killed.
            var file = new FileStream(path, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
            writingFileName = name;
            s_logger.Event("Start writing to " + name);
            return file;
        }
        return null;
    }

    /// <returns>Nothing when the hour has enough files.</returns>
    private string? GenerateNextFileName()
    {
        var now = Clock.UtcNow;
        string hour = HourOf(now);
        int index = DevicePrefs.GetString(PERSIST_KEY_LOG_TIME_SPAN) == hour ? DevicePrefs.GetInt(PERSIST_KEY_LOG_TIME_SPAN_INDEX) + 1 : 1;
        if (index > MostFilesAnHour)
            return null;
        DevicePrefs.SetString(PERSIST_KEY_LOG_TIME_SPAN, hour);
        DevicePrefs.SetInt(PERSIST_KEY_LOG_TIME_SPAN_INDEX, index);
        _fileHour = now.Date.AddHours(now.Hour);
        return string.Create(CultureInfo.InvariantCulture, $"{hour}_{index:D2}{FileEnd}");
    }

    private void CloseFile()
    {
        _file?.Dispose();
        _file = null;
        writingFileName = "";
    }

    /// <summary>Whole or not at all.</summary>
    internal static void WriteLogMessage(StringBuilder logMessage, FileStream file, byte[] buffer, byte[] key)
    {
        long start = file.Position;
        try
        {
            var encoder = Encoding.UTF8.GetEncoder();
            foreach (var chunk in logMessage.GetChunks())
                for (int at = 0; at < chunk.Length; at += MaxBufferChars)
                    Write(chunk.Span.Slice(at, Math.Min(MaxBufferChars, chunk.Length - at)), encoder);
        }
        catch (IOException)
        {
            file.SetLength(start);
            throw;
        }

        void Write(ReadOnlySpan<char> text, Encoder encoder)
        {
            // A letter of two halves can lie across the border of two pieces: the encoder remembers the first one.
            int length = encoder.GetBytes(text, buffer, flush: false);
            EncryptText(buffer, length, key, file.Position);
            file.Write(buffer, 0, length);
        }
    }

    /// <summary>Each byte's key depends on its place in the file alone; the same once more makes it readable.</summary>
    internal static void EncryptText(byte[] buffer, int bufferLength, byte[] key, long curPos)
    {
        for (int i = 0; i < bufferLength; i++)
            buffer[i] ^= key[(curPos + i) % key.Length];
    }

    internal static void DeleteExpiredAndEmptyLogFiles(string logDir, DateTime now)
    {
        long keepAfterTimeNumValue = ToCompareNumber(now - LongestKept);
        var kept = new List<FileInfo>();
        foreach (var file in FilesIn(logDir))
        {
            if (file.Length == 0)
                DeleteLogFileForReason(file, "empty");
            else if (ParseLoggerFileName(file.Name) is > 0 and var hour && hour < keepAfterTimeNumValue)
                DeleteLogFileForReason(file, "expired");
            else
                kept.Add(file);
        }
        foreach (var file in kept.OrderByDescending(static file => file.LastWriteTimeUtc).Skip(MostFiles - 1))
            DeleteLogFileForReason(file, "old");
    }
}
