/*
 * Moves records from MsgQueue into the file "out" in the given folder. RunLoop makes a pass about
 * every ten seconds and a last one after cancellation. The first pass takes over what an earlier
 * run left; each pass renames a full or old file to a .tmp name and then appends what waits. The
 * fields have no lock, so only one RunLoop may run on an instance.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Puts the records into small files, which the worker sends. A file goes on over several runs of the same version.</summary>
public sealed class NetStatInfoWriter(string folder)
{
    private const string SDKVersionKey = "Hubline.SDKVersion", APPVersionKey = "Hubline.APPVersion", StartTimeKey = "Hubline.OutStartTime";
    private const int PauseMilliseconds = 10_000;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<NetStatInfoWriter>();

    private readonly string _out = Path.Combine(folder, "out");
    private MsgToWrite? _unwritten;
    private bool _isVersionCheckDone, firstNetworkInfoNeedWrite = true;

    /// <summary>The program's end writes what is left.</summary>
    public async Task RunLoop(CancellationToken token)
    {
        s_logger.Info("disk cache worker started.");
        TKNetworkWatcher.Instance.ReachabilityChangeEvent += OnNetworkReachabilityChangeHandler;
        while (true)
        {
            // Read before the pass: a cancellation during it still leads to one more, which picks
            // up records queued meanwhile.
            bool isLast = token.IsCancellationRequested;
            try
            {
                await Pass(token);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The loop goes on, and the next pass tries again.
                s_logger.Warn(e);
            }
            if (isLast)
                break;
            // WhenAny does not throw when the pause is cancelled, so the loop comes round to its
            // last pass.
            await Task.WhenAny(Awaiters.Milliseconds(PauseMilliseconds, token));
        }
        s_logger.Debug("disk cache worker exit.");
    }

    private static void OnNetworkReachabilityChangeHandler(ReachabilityState reachability)
    {
        s_logger.Info($"Network changed -> {reachability}");
        MsgQueue.Instance.AddRuntimeInfo(DeviceInfoCollector.GetRuntimeInfo());
    }

    private async Task Pass(CancellationToken token)
    {
        if (!_isVersionCheckDone)
            TakeOverFile();
        if (File.Exists(_out) && IsFull())
            RecreateWriteOutFile();
        // Without a file nothing is queued, because the head of a new one holds the runtime info
        // anyway. The flag then stays up until a pass finds a file, even one that this run began.
        if (firstNetworkInfoNeedWrite && File.Exists(_out))
        {
            MsgQueue.Instance.UnshiftRuntimeInfo(DeviceInfoCollector.GetRuntimeInfo());
            firstNetworkInfoNeedWrite = false;
        }
        if (_unwritten != null || MsgQueue.Instance.count > 0)
            await Flush(token);
    }

    /// <summary>What an earlier run has left goes on, unless that was another version.</summary>
    private void TakeOverFile()
    {
        // Before the version check, so that a file moved away there also ends with a whole record.
        if (File.Exists(_out))
            CutHalfRecord();
        s_logger.Debug("Check saved sdk and app version...");
        if (!IsSavedLogVersionMatched())
        {
            s_logger.Debug("NetStat SDK or App version changed");
            if (File.Exists(_out))
                RecreateWriteOutFile();
            // Only after the move: if that throws, the next pass still sees the old version.
            UpdateSavedVersion();
        }
        _isVersionCheckDone = true;
    }

    private void CutHalfRecord()
    {
        using var file = new FileStream(_out, FileMode.Open, FileAccess.ReadWrite, FileShare.Read);
        byte[] records = new byte[file.Length];
        file.ReadExactly(records);
        // If a record of 36 bytes is followed by 40 bytes of one that needs 46, the file shrinks
        // from 76 bytes to 36.
        file.SetLength(MsgToWrite.LengthOfWhole(records));
    }

    private static bool IsSavedLogVersionMatched() =>
        DevicePrefs.GetString(SDKVersionKey) == NetStatPlugin.VERSION_NAME && DevicePrefs.GetString(APPVersionKey) == TKDeviceInfo.ApplicationVersionName;

    private static void UpdateSavedVersion()
    {
        DevicePrefs.SetString(SDKVersionKey, NetStatPlugin.VERSION_NAME);
        DevicePrefs.SetString(APPVersionKey, TKDeviceInfo.ApplicationVersionName);
    }

    private bool IsFull()
    {
        if (new FileInfo(_out).Length >= NetStatConfig.SingleFileSizeLimit)
        {
            s_logger.Debug("Exists out file out of file size limit, so recreate it.");
            return true;
        }
        // In both directions: a clock that was turned back must not keep a file for ever.
        _ = long.TryParse(DevicePrefs.GetString(StartTimeKey), CultureInfo.InvariantCulture, out long startTime);
        // A start time that is missing or unreadable counts as 0, so the age becomes the time
        // since 1970 and the file is too old by the usual limit.
        long age = Math.Abs(TKTimeUtils.CurrentUnixMs() - startTime);
        if (age <= NetStatConfig.UploadPeriodLimit)
            return false;
        s_logger.Debug($"cur out file is too old({age}/{NetStatConfig.UploadPeriodLimit}), recreate it");
        return true;
    }

    private void RecreateWriteOutFile()
    {
        string name = TKTimeUtils.CurrentUnixMs().ToString(CultureInfo.InvariantCulture) + ".tmp";
        s_logger.Debug("Move old out file to " + name);
        // Move does not overwrite: a name already taken throws an IOException, and the next pass
        // tries with a later time.
        File.Move(_out, Path.Combine(folder, name));
    }

    private async Task Flush(CancellationToken token)
    {
        Directory.CreateDirectory(folder);
        // Without a buffer a failed write shows up inside Write, which can still cut the file
        // back, and not when the file is closed.
        await using var file = new FileStream(_out, FileMode.Append, FileAccess.Write, FileShare.Read, bufferSize: 0);
        // Also true after a head that failed and was cut back, so it is written again.
        if (file.Length == 0)
        {
            s_logger.Debug("Write header packages for new out file.");
            DevicePrefs.SetString(StartTimeKey, TKTimeUtils.CurrentUnixMs().ToString(CultureInfo.InvariantCulture));
            await Write(file, MsgQueue.Headers(), token);
        }
        // One at least, even where the limit leaves no room behind the head.
        do
        {
            // The record has left the queue but stays in _unwritten until Write succeeds. After an
            // exception the next flush begins with it, which keeps the order.
            if ((_unwritten ??= MsgQueue.Instance.Shift()) is not { } record)
                break;
            await Write(file, [record], token);
            _unwritten = null;
        }
        while (file.Length <= NetStatConfig.SingleFileSizeLimit);
        // With a limit of 3000, a file of exactly 3000 bytes still gets one record more. What then
        // remains queued waits for the next pass, which renames the file first.
        s_logger.Debug($"Flush done. cur size: {file.Length}");
    }

    /// <summary>Whole or not at all: behind half a record nobody could read on.</summary>
    private static async Task Write(FileStream file, MsgToWrite[] records, CancellationToken token)
    {
        long start = file.Length;
        try
        {
            foreach (var record in records)
                await record.WriteTo(file, token);
        }
        catch (IOException)
        {
            // Takes back all records of this call, so a head is never left with only some of its
            // parts.
            file.SetLength(start);
            throw;
        }
    }
}
