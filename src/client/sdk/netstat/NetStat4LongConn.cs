/*
 * Turns the socket's callbacks into state changes of one session for each attempt number, from NEW
 * over CONNECTING and CONNECTED to DISCONNECTED. SetDestination has to come before the attempt
 * ends, as a session without a domain writes no event. A callback that does not fit the present
 * state changes nothing in the session.
 */
namespace Snoutkin.Client;

/// <summary>Follows the game socket's connections. Each attempt has a number of its own.</summary>
public sealed class NetStat4LongConn : NetStatSessions<int>
{
    private LongConnSession GetOrCreateSession(int id)
    {
        if (!Sessions.TryGetValue(id, out var session))
            Sessions.Add(id, session = new LongConnSession());
        return session;
    }

    public void SetDestination(int id, string domain, int port) => InvokeWithTryCatch(() =>
    {
        var session = GetOrCreateSession(id);
        (session.domain, session.port) = (domain[(domain.IndexOf("://", StringComparison.Ordinal) is var at and >= 0 ? at + 3 : 0)..], port);
    });

    public void OnStartConnect(int id) => InvokeWithTryCatch(() =>
    {
        if (GetOrCreateSession(id) is { state: LongConnState.NEW } session)
            (session.state, session.startTime) = (LongConnState.CONNECTING, TKTimeUtils.GetUptime());
    });

    public void OnConnected(int id) => InvokeWithTryCatch(() =>
    {
        if (GetOrCreateSession(id) is { state: LongConnState.CONNECTING } session)
            session.EndConnect(true);
    });

    /// <summary>It failed, or it broke later.</summary>
    public void OnConnectError(int id) => InvokeWithTryCatch(() =>
    {
        if (GetOrCreateSession(id) is not { state: LongConnState.CONNECTING or LongConnState.CONNECTED } session)
            return;
        // A connection that breaks later already has its event from OnConnected. EndConnect leaves
        // the state at CONNECTED even after a failure, so Finish must follow it.
        if (session.state == LongConnState.CONNECTING)
            session.EndConnect(false);
        session.Finish();
    });

    /// <summary>
    /// After an error the session is already DISCONNECTED, and this does nothing more.
    /// </summary>
    public void OnDisconnected(int id) => OnConnectError(id);
}
