using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Snoutkin.Client;

using static TKLoggerConfig;

// The writer: the only one that takes lines out of the queue, and the only one that knows the open file.
public sealed partial class TKLogManager
{
    private const int LargestFile = 1 << 20, MostFilesAnHour = 100, PauseAfterFailure = 10, BatchCount = 50;

    /// <summary>Letters that fit into the buffer, whatever they are.</summary>
    private const int BufferSize = 16_384, maxBufferChars = BufferSize / 3;

    /// <summary>A program that is killed takes no more than this with it.</summary>
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(10);

    private FileStream? _file;
    private DateTime timeSpan;
    private string ownerPlayerUID = "";
    private volatile string writingFileName = "";

    /// <summary>Whether enough waits for a visit to the disk.</summary>
    internal static bool IsBatch(ITKLogReceiver receiver) => receiver.receivedMessageCount >= BatchCount || receiver.receivedMessageSize >= LargestFile;

    private async Task WorkerLoop(CancellationToken cancellationToken)
    {
        byte[] key = Encoding.ASCII.GetBytes(DeploymentKeys.Current.LogScrambleKey), buffer = new byte[BufferSize];
        s_logger.Event("worker start");
        try
        {
            await ctx.IsSetUp.WaitAsync(cancellationToken);
            ownerPlayerUID = EvalOwnerPlayerUID();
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
            s_logger.Info("stop writing due to cancel requested");
            // The program ends: whatever is left goes into the file now.
            _isFlushAsked = true;
            TryWrite(buffer, key);
            CloseFile();
        }
        s_logger.Event("worker end");
    }

    /// <summary>Until somebody logs in, the files are those of the last player.</summary>
    private string EvalOwnerPlayerUID()
    {
        if (IsFolderName(gamePlayerUID))
            return gamePlayerUID;
        s_logger.Info("player not logged in.");
        string last = DevicePrefs.GetString(PERSIST_KEY_LAST_LOGIN_PLAYER_UID);
        return IsFolderName(last) ? last : "";
    }

    /// <summary>Servers name the players.</summary>
    private static bool IsFolderName([NotNullWhen(true)] string? uid) => uid is { Length: > 0 } && uid.All(char.IsAsciiLetterOrDigit);

    /// <returns>False when the disk takes nothing for now; the lines wait.</returns>
    private bool TryWrite(byte[] buffer, byte[] key)
    {
        bool isGood = false;
        try
        {
            ChangeOwner();
            isGood = logReceiver.receivedMessageCount == 0 || (!_isFlushAsked && !_isUploadAsked && !IsBatch(logReceiver)) || WriteWaiting(buffer, key);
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
        string? uid = gamePlayerUID;
        if (uid == ownerPlayerUID || !IsFolderName(uid))
            return;
        s_logger.Event("stop writing due to login user change");
        CloseFile();
        bool shouldMoveFileToOwnerDir = ownerPlayerUID.Length == 0 && Directory.Exists(LOG_STORAGE_DIR);
        if (shouldMoveFileToOwnerDir)
            MoveAllNoOwnerLogFilesToDirectory(LOG_STORAGE_DIR, GetOrCreateDirectory(Path.Combine(LOG_STORAGE_DIR, uid)));
        ownerPlayerUID = uid;
    }

    private static void MoveAllNoOwnerLogFilesToDirectory(string logDir, DirectoryInfo uidDir)
    {
        foreach (string file in Directory.EnumerateFiles(logDir, "*" + FileEnd))
        {
            string target = Path.Combine(uidDir.FullName, Path.GetFileName(file));
            // Where the settings were lost a name can come twice; the file is found in its old place too.
            if (File.Exists(target))
                continue;
            s_logger.Event($"Move log file: {Path.GetFileName(file)} -> {uidDir.Name}");
            File.Move(file, target);
        }
    }

    /// <returns>False when this hour has its files.</returns>
    private bool WriteWaiting(byte[] buffer, byte[] key)
    {
        if ((_file ??= OpenNextFile()) is not { } file)
            return false;
        s_logger.Debug("flushing");
        bool isOutOfTimeSpan = false;
        while (logReceiver.PeekLogEntry() is { } entry)
        {
            isOutOfTimeSpan |= !IsLogInHourTime(entry.logTimeUtcMs, timeSpan);
            WriteLogMessage(entry.logMessage, file, buffer, key);
            logReceiver.DequeueLogEntry();
        }
        if (isOutOfTimeSpan || file.Length >= LargestFile)
        {
            s_logger.Event("stop writing due to " + (isOutOfTimeSpan ? "out of time span" : "out of file size limit"));
            CloseFile();
        }
        return true;
    }

    private static bool IsLogInHourTime(long timeUtcMs, DateTime hour) => TKTimeUtils.UnixMsToDateTime(timeUtcMs) - hour is { Ticks: >= 0, TotalHours: < 1 };

    private FileStream? OpenNextFile()
    {
        DeleteExpiredAndEmptyLogFiles(LOG_STORAGE_DIR, Clock.UtcNow);
        var folder = GetOrCreateDirectory(Path.Combine(LOG_STORAGE_DIR, ownerPlayerUID));
        while (GenerateNextFileName() is { } name)
        {
            string writingFilePath = Path.Combine(folder.FullName, name);
            // The settings can be older than the files.
            if (File.Exists(writingFilePath))
                continue;
            // Without a buffer of its own: what has been written is the system's, also when the program is killed.
            var file = new FileStream(writingFilePath, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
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
        int timeSpanIndex = DevicePrefs.GetString(PERSIST_KEY_LOG_TIME_SPAN) == hour ? DevicePrefs.GetInt(PERSIST_KEY_LOG_TIME_SPAN_INDEX) + 1 : 1;
        if (timeSpanIndex > MostFilesAnHour)
            return null;
        DevicePrefs.SetString(PERSIST_KEY_LOG_TIME_SPAN, hour);
        DevicePrefs.SetInt(PERSIST_KEY_LOG_TIME_SPAN_INDEX, timeSpanIndex);
        timeSpan = now.Date.AddHours(now.Hour);
        return string.Create(CultureInfo.InvariantCulture, $"{hour}_{timeSpanIndex:D2}{FileEnd}");
    }

    private void CloseFile()
    {
        if (_file == null)
            return;
        s_logger.Info("writing done. " + writingFileName);
        _file.Dispose();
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
                for (int at = 0; at < chunk.Length; at += maxBufferChars)
                    Write(chunk.Span.Slice(at, Math.Min(maxBufferChars, chunk.Length - at)), encoder);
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
}
