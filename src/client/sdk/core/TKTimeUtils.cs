using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Snoutkin.Client;

/// <summary>Milliseconds of three clocks: the computer's date, its uptime, and the log server's.</summary>
public static class TKTimeUtils
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger(nameof(TKTimeUtils));

    /// <summary>What the server said last, and both clocks at that moment; nothing before that.</summary>
    private static volatile Report? s_report;

    private sealed record Report(long ServerTime, long Uptime, long SysDateTime);

    public static long CurrentUnixMs() => Clock.UtcMilliseconds;

    /// <summary>It never jumps, so durations are taken with it.</summary>
    public static long GetUptime() => HublineCoreNative.Instance.GetUptime();

    public static DateTime UnixMsToDateTime(long unixMs) => DateTime.UnixEpoch.AddMilliseconds(unixMs);

    /// <param name="serverTime">0 tells nothing.</param>
    public static void UpdateServerTime(long serverTime) => s_report = serverTime == 0 ? null : new Report(serverTime, GetUptime(), CurrentUnixMs());

    public static long UptimeToServerTime(long uptime)
    {
        if (s_report is { } report)
            return uptime + report.ServerTime - report.Uptime;
        s_logger.Warn("Server time not set!!! use sys datetime instead.");
        return CurrentUnixMs();
    }

    public static long ServerTimeFromUptimeNow => UptimeToServerTime(GetUptime());
}

public readonly record struct TKStopWatchTaskInfo(string TaskName, long TimeMillis);

/// <summary>Measures one task after the other.</summary>
public sealed class TKStopWatch
{
    private string _currentTaskName = "";
    private long _startTimeMillis;
    private bool isRunning;

    public List<TKStopWatchTaskInfo> TaskList { get; } = [];

    public TKStopWatch Start(string taskName = "")
    {
        if (isRunning)
            throw new InvalidOperationException("Can't start StopWatch: it's already running");
        (isRunning, _currentTaskName, _startTimeMillis) = (true, taskName, TKTimeUtils.GetUptime());
        return this;
    }

    public TKStopWatch Stop()
    {
        if (!isRunning)
            throw new InvalidOperationException("Can't stop StopWatch: it's not running");
        isRunning = false;
        TaskList.Add(new TKStopWatchTaskInfo(_currentTaskName, TKTimeUtils.GetUptime() - _startTimeMillis));
        return this;
    }

    public long GetTotalTimeMillis() => TaskList.Sum(static task => task.TimeMillis);
    public string ShortSummary() => $"StopWatch: running time (millis) = {GetTotalTimeMillis()}";
    public override string ToString() => ShortSummary() + string.Concat(TaskList.Select(static task => $"; [{task.TaskName}] took {task.TimeMillis}"));
}

/// <summary>Forgets each value some milliseconds after it came.</summary>
public sealed class TKTimeLimitCache<TKey, TData>(long periodOfValidityMS) where TKey : notnull
{
    private readonly ConcurrentDictionary<TKey, (TData Data, long CreateTime)> _cache = new();

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TData data)
    {
        bool isLive = _cache.TryGetValue(key, out var entry) && TKTimeUtils.GetUptime() <= entry.CreateTime + periodOfValidityMS;
        data = isLive ? entry.Data : default;
        return isLive;
    }

    public TData GetOrAdd(TKey key, Func<TKey, TData> valueFactory)
    {
        if (!TryGetValue(key, out var data))
            SetValue(key, data = valueFactory(key));
        return data;
    }

    public void SetValue(TKey key, TData data) => _cache[key] = (data, TKTimeUtils.GetUptime());
    public void Remove(TKey key) => _cache.TryRemove(key, out _);
    public void Clear() => _cache.Clear();
}
