namespace Snoutkin.Client;

/// <summary>Follows the game socket's connections. Each attempt has a number of its own. For the main thread.</summary>
public sealed class NetStat4LongConn
{
    private readonly Dictionary<int, LongConnSession> Sessions = [];

    private LongConnSession GetOrCreateSession(int id)
    {
        if (!Sessions.TryGetValue(id, out var session))
            Sessions.Add(id, session = new LongConnSession());
        return session;
    }

    public void SetDestination(int id, string domain, int port)
    {
        if (!NetStatConfig.IsStatEnabled)
            return;
        var session = GetOrCreateSession(id);
        (session.domain, session.port) = (domain[(domain.IndexOf("://", StringComparison.Ordinal) is var at and >= 0 ? at + 3 : 0)..], port);
    }

    public void OnStartConnect(int id)
    {
        if (!NetStatConfig.IsStatEnabled || GetOrCreateSession(id) is not { state: LongConnState.NEW } session)
            return;
        (session.state, session.startTime) = (LongConnState.CONNECTING, TKTimeUtils.GetUptime());
    }

    public void OnConnected(int id)
    {
        if (NetStatConfig.IsStatEnabled && GetOrCreateSession(id) is { state: LongConnState.CONNECTING } session)
            EndConnect(session, true);
    }

    /// <summary>It failed, or it broke later.</summary>
    public void OnConnectError(int id)
    {
        if (!NetStatConfig.IsStatEnabled || GetOrCreateSession(id) is not { state: LongConnState.CONNECTING or LongConnState.CONNECTED } session)
            return;
        if (session.state == LongConnState.CONNECTING)
            EndConnect(session, false);
        session.state = LongConnState.DISCONNECTED;
    }

    public void OnDisconnected(int id) => OnConnectError(id);

    private static void EndConnect(LongConnSession session, bool isSuccess)
    {
        long now = TKTimeUtils.GetUptime();
        session.connectTotalTime = now - session.startTime;
        (session.startTime, session.state) = (now, LongConnState.CONNECTED);
        session.WriteNetworkEvent(isSuccess);
    }
}
