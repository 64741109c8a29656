namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Counts how the game's single requests go: together for servers that the log server names, else each for itself. For the main thread.</summary>
public sealed class NetStat4ShortConn
{
    private static readonly ITKLogger s_logger = TKLogger.GetLogger<NetStat4ShortConn>();

    private readonly Dictionary<string, LongConnSession> FixSessionDic = [];

    /// <param name="fileSize">Bytes of the answer.</param>
    /// <param name="costTime">Milliseconds.</param>
    public void ReportAPICallSuccess(string url, long fileSize, int costTime)
    {
        if (costTime <= 0 || !NetStatConfig.IsStatEnabled)
            return;
        if (GetFixSession(url) is { } session)
        {
            session.AddSample(costTime);
            return;
        }
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address))
        {
            s_logger.Error("no address: " + url);
            return;
        }
        var evt = new NetworkEvent
        {
            FileSize = fileSize, DownloadTime = costTime, DownloadSpeed = fileSize * 1000 / costTime, Success = true, ConnSid = TKTimeUtils.CurrentUnixMs(),
        };
        MsgQueue.Instance.AddNetworkEvent(evt, evt.SetUrlInfo(address));
    }

    private LongConnSession? GetFixSession(string url)
    {
        foreach (var rule in NetStatConfig.ReqFixCfg)
        {
            if (!url.StartsWith(rule.URLPrefix, StringComparison.Ordinal))
                continue;
            if (FixSessionDic.TryGetValue(rule.SrvDomain, out var session))
                return session;
            long now = TKTimeUtils.GetUptime();
            session = new LongConnSession
            {
                domain = rule.SrvDomain, ip = ServerAddress.Find(rule.SrvDomain), state = LongConnState.CONNECTED, startTime = now, intervalStartTime = now,
            };
            FixSessionDic.Add(rule.SrvDomain, session);
            return session;
        }
        return null;
    }

    /// <summary>Makes a record of each server whose time has come.</summary>
    public void CheckInterval()
    {
        if (FixSessionDic.Count == 0)
            return;
        long now = TKTimeUtils.GetUptime();
        foreach (var (_, session) in FixSessionDic)
        {
            if (now - session.intervalStartTime <= NetStatConfig.StatInterval)
                continue;
            session.intervalStartTime = now;
            session.ForceFlush();
        }
    }

    public void ResetInterval()
    {
        foreach (var (_, session) in FixSessionDic)
            session.intervalStartTime = TKTimeUtils.GetUptime();
    }

    public void ForceFlushAll()
    {
        foreach (var (_, session) in FixSessionDic)
            session.ForceFlush();
    }
}
