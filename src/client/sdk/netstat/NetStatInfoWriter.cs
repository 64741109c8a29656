using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Puts the records into small files, which the worker sends.</summary>
public sealed class NetStatInfoWriter(string folder)
{
    private const int PauseMilliseconds = 10_000;
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<NetStatInfoWriter>();

    private readonly string _out = Path.Combine(folder, "out");

    /// <summary>By the clock that never jumps.</summary>
    private long _startTime;
    private MsgToWrite? _unwritten;

    /// <summary>The program's end writes what is left.</summary>
    public async Task RunLoop(CancellationToken token)
    {
        // What an earlier run has left is complete, also when that one was killed.
        Log.Guard(RecreateWriteOutFile, nameof(NetStatInfoWriter));
        TKNetworkWatcher.Instance.ReachabilityChangeEvent += static _ => MsgQueue.Instance.AddRuntimeInfo(DeviceInfoCollector.GetRuntimeInfo());
        while (true)
        {
            bool isLast = token.IsCancellationRequested;
            try
            {
                if (IsFull())
                    RecreateWriteOutFile();
                if (_unwritten != null || MsgQueue.Instance.count > 0)
                    await Flush(token);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                s_logger.Warn(e);
            }
            if (isLast)
                return;
            await Task.WhenAny(Awaiters.Milliseconds(PauseMilliseconds, token));
        }
    }

    private bool IsFull() => new FileInfo(_out) is { Exists: true } file
        && (file.Length >= NetStatConfig.SingleFileSizeLimit || TKTimeUtils.GetUptime() - _startTime > NetStatConfig.UploadPeriodLimit);

    private void RecreateWriteOutFile()
    {
        if (File.Exists(_out))
            File.Move(_out, Path.Combine(folder, TKTimeUtils.CurrentUnixMs().ToString(CultureInfo.InvariantCulture) + ".tmp"), overwrite: false);
    }

    private async Task Flush(CancellationToken token)
    {
        Directory.CreateDirectory(folder);
        await using var file = new FileStream(_out, FileMode.Append, FileAccess.Write, FileShare.Read, bufferSize: 0);
        if (file.Length == 0)
        {
            _startTime = TKTimeUtils.GetUptime();
            var head = new MemoryStream();
            foreach (var record in MsgQueue.Headers())
                head.Write(await record.ToBytes(token));
            Write(file, head.ToArray());
        }
        // One at least, even where the limit leaves no room behind the head.
        do
        {
            if ((_unwritten ??= MsgQueue.Instance.Shift()) is not { } record)
                return;
            Write(file, await record.ToBytes(token));
            _unwritten = null;
        }
        while (file.Length <= NetStatConfig.SingleFileSizeLimit);
    }

    /// <summary>Whole or not at all: behind half a record nobody could read on.</summary>
    private static void Write(FileStream file, byte[] bytes)
    {
        long start = file.Length;
        try
        {
            file.Write(bytes);
        }
        catch (IOException)
        {
            file.SetLength(start);
            throw;
        }
    }
}
