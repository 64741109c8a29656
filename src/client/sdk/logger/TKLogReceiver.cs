/*
 * Buffers log lines in memory between the main thread, where Log.Received delivers them, and the
 * code that writes them to disk. The writing side peeks at the oldest entry, stores it and only
 * then dequeues it, so an entry that could not be stored is still there. Entries come from a pool
 * and return to it on dequeue, after which nobody may touch them. Two counters beside the queue
 * tell how much waits, changed by interlocked operations because both sides may run on different
 * threads.
 */
using System.Collections.Concurrent;
using System.Text;

namespace Snoutkin.Client;

/// <summary>One line that waits for its file, as it will stand there.</summary>
public sealed class TKLogEntry
{
    public long logTimeUtcMs;
    public readonly StringBuilder logMessage = new();
    /// <summary>
    /// UTF-8 bytes, not characters, with the line breaks: "é" and its line break make 3.
    /// </summary>
    public int logMessageSize;

    public static bool OnRecycle(TKLogEntry entry)
    {
        (entry.logTimeUtcMs, entry.logMessageSize) = (0, 0);
        entry.logMessage.Clear();
        return true;
    }
}

public interface ITKLogReceiver
{
    void StartReceiving();
    void StopReceiveing();
    bool isReceiving { get; }

    /// <summary>Bytes.</summary>
    int receivedMessageSize { get; }
    int receivedMessageCount { get; }

    /// <summary>The oldest entry; it stays here until it has been written.</summary>
    TKLogEntry? PeekLogEntry();
    void DequeueLogEntry();
}

/// <summary>Takes what the main thread writes to the log, until somebody puts it into a file.</summary>
/// <param name="onBatch">Called when enough has come for a visit to the disk.</param>
public sealed class TKLogReceiver(Action onBatch) : ITKLogReceiver
{
    /// <summary>
    /// 5,242,880 bytes. The test comes before a line is added, so the total can pass this by one
    /// entry; further lines are then dropped until enough has been dequeued.
    /// </summary>
    private const int MostWaiting = 5 << 20, PooledEntries = 100;

    private readonly ConcurrentQueue<TKLogEntry> receivedLogMessages = new();
    private readonly ITKPool<TKLogEntry> logEntryPool =
        new TKPool<TKLogEntry>(new ConstructorFactory<TKLogEntry>(), 1, PooledEntries).SetOnRecycleProcessor(TKLogEntry.OnRecycle);
    private int _receivedMessageSize, _receivedMessageCount;

    public bool isReceiving { get; private set; }

    public int receivedMessageSize => Volatile.Read(ref _receivedMessageSize);
    public int receivedMessageCount => Volatile.Read(ref _receivedMessageCount);

    public void StartReceiving()
    {
        // A second subscription would queue each line twice.
        if (isReceiving)
            return;
        isReceiving = true;
        Log.Received += OnLogMessageReceived;
    }

    public void StopReceiveing()
    {
        isReceiving = false;
        Log.Received -= OnLogMessageReceived;
    }

    private void OnLogMessageReceived(LogLine line)
    {
        if (!AsyncUtils.IsInMainThread || receivedMessageSize > MostWaiting)
            return;
        var entry = logEntryPool.Retrive()!;
        entry.logTimeUtcMs = TKTimeUtils.CurrentUnixMs();
        entry.logMessage.Append(line.Text).Append('\n');
        entry.logMessageSize = Encoding.UTF8.GetByteCount(line.Text) + 1;
        if (line.Level >= LogLevel.Error)
        {
            entry.logMessage.Append(line.Trace).Append('\n');
            entry.logMessageSize += Encoding.UTF8.GetByteCount(line.Trace) + 1;
        }
        // Queued only when text and size are complete, because a reader may take it at once.
        receivedLogMessages.Enqueue(entry);
        Interlocked.Add(ref _receivedMessageSize, entry.logMessageSize);
        Interlocked.Increment(ref _receivedMessageCount);
        if (TKLogManager.IsBatch(this))
            onBatch();
    }

    public TKLogEntry? PeekLogEntry() => receivedLogMessages.TryPeek(out var entry) ? entry : null;

    public void DequeueLogEntry()
    {
        if (!receivedLogMessages.TryDequeue(out var entry))
            return;
        Interlocked.Decrement(ref _receivedMessageCount);
        // Has to come before Recycle: OnRecycle sets the size to 0, and nothing would be taken off
        // the total.
        Interlocked.Add(ref _receivedMessageSize, -entry.logMessageSize);
        logEntryPool.Recycle(entry);
    }
}
