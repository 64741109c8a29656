namespace Snoutkin.Client;

using Tarnwick.Hubline.Proto;

/// <summary>Counts how the game's single requests go: together for servers that the log server names, else each for itself.</summary>
public sealed class NetStat4ShortConn : NetStatSessions<string>
{
    /// <summary>By the server's name.</summary>
    private Dictionary<string, LongConnSession> FixSessionDic => Sessions;

    /// <param name="fileSize">Bytes of the answer.</param>
    /// <param name="costTime">Milliseconds.</param>
    public void ReportAPICallSuccess(string url, long fileSize, int costTime) => ReportAPICallSuccess(url, fileSize, costTime, TKTimeUtils.CurrentUnixMs(), 0);

    /// <param name="connSid">The same for all attempts of one call.</param>
    /// <param name="retriedTimes">Attempts that failed before.</param>
    public void ReportAPICallSuccess(string url, long fileSize, int costTime, long connSid, int retriedTimes)
    {
        if (costTime <= 0)
            return;
        InvokeWithTryCatch(() =>
        {
            if (GetFixSession(url) is { } session)
            {
                session.AddSample(costTime);
                return;
            }
            var evt = new NetworkEvent
            {
                FileSize = fileSize, DownloadTime = costTime, DownloadSpeed = fileSize * 1000 / costTime, Success = true, ConnSid = connSid, ConnRetriedTimes = retriedTimes,
            };
            MsgQueue.Instance.AddNetworkEvent(evt, evt.SetUrlInfo(new Uri(url)));
        });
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
}
