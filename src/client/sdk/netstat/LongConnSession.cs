namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

public enum LongConnState { NEW, CONNECTING, CONNECTED, DISCONNECTED }

/// <summary>How long one call took, and when. Milliseconds.</summary>
public readonly record struct LatencyInfo(long time, long latency) : IComparable<LatencyInfo>
{
    public int CompareTo(LatencyInfo other) => latency.CompareTo(other.latency);
}

/// <summary>One connection of the game socket, or all short calls to one server.</summary>
public sealed class LongConnSession
{
    /// <summary>Failed attempts with longer pauses between them have nothing to do with each other.</summary>
    private const long LongestChain = 40_000;

    /// <summary>Samples wait here also while nobody wants them.</summary>
    private const int MostSamples = 1000;

    private static int FailedTimes;
    private static long LastFailedTime, ConnSid = TKTimeUtils.CurrentUnixMs();

    private readonly List<LatencyInfo> apiCallDurationArr = [];

    public LongConnState state;
    public string? domain;
    public int port;

    /// <summary>Comes when it has been looked up.</summary>
    public Task<ServerAddress>? ip;
    public long startTime, intervalStartTime, connectTotalTime;

    public void AddSample(long latency)
    {
        if (apiCallDurationArr.Count < MostSamples)
            apiCallDurationArr.Add(new LatencyInfo(TKTimeUtils.GetUptime(), latency));
    }

    public void EndConnect(bool isSuccess)
    {
        long now = TKTimeUtils.GetUptime();
        connectTotalTime = now - startTime;
        (startTime, state) = (now, LongConnState.CONNECTED);
        WriteNetworkEvent(isSuccess);
    }

    /// <summary>The next connection has a session of its own.</summary>
    public void Finish()
    {
        state = LongConnState.DISCONNECTED;
        WriteNetworkStat();
    }

    private void WriteNetworkEvent(bool isSuccess)
    {
        // An attempt that never had a destination tells nothing.
        if (domain == null)
            return;
        var evt = new NetworkEvent { SrvDomain = domain, ConnectTime = connectTotalTime, Success = isSuccess };
        CountAttempt(evt);
        MsgQueue.Instance.AddNetworkEvent(evt, ServerAddress.Find(domain));
    }

    /// <summary>Attempts up to the next success belong together.</summary>
    private static void CountAttempt(NetworkEvent evt)
    {
        long now = TKTimeUtils.CurrentUnixMs();
        if (!evt.Success)
        {
            if (now - LastFailedTime > LongestChain)
                (FailedTimes, ConnSid) = (0, now);
            FailedTimes++;
            LastFailedTime = now;
        }
        (evt.ConnSid, evt.ConnRetriedTimes) = (ConnSid, FailedTimes);
        if (evt.Success)
            (FailedTimes, LastFailedTime, ConnSid) = (0, 0, now);
    }

    public void ForceFlush() => WriteNetworkStat();

    /// <summary>Makes one record of all samples.</summary>
    private void WriteNetworkStat()
    {
        if (GetStatInfo() is { } stat)
            MsgQueue.Instance.AddNetworkStat(stat);
    }

    private NetworkStat? GetStatInfo()
    {
        if (!NetStatConfig.IsStatEnabled || apiCallDurationArr.Count == 0)
            return null;
        long now = TKTimeUtils.GetUptime();
        long middle = CalcMidLatency(apiCallDurationArr);
        var stat = new NetworkStat
        {
            SrvIP = ip is { IsCompletedSuccessfully: true } ? ip.GetAwaiter().GetResult().IP : "",
            SrvDomain = domain,
            Duration = (now - startTime) / 1000,
            LatencyMid = middle,
            LatencyMin = apiCallDurationArr[0].latency,
            LatencyMax = apiCallDurationArr[^1].latency,
            PacketSent = apiCallDurationArr.Count,
        };
        startTime = intervalStartTime = now;
        apiCallDurationArr.Clear();
        return stat;
    }

    /// <summary>Leaves the list sorted.</summary>
    internal static long CalcMidLatency(List<LatencyInfo> list)
    {
        list.Sort();
        int half = list.Count / 2;
        return list.Count == 0 ? 0 : list.Count % 2 == 1 ? list[half].latency : (list[half - 1].latency + list[half].latency) / 2;
    }
}
