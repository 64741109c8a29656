namespace Snoutkin.Client;

/// <summary>What connections of both kinds do with their sessions. For the main thread.</summary>
public abstract class NetStatSessions<TKey> where TKey : notnull
{
    private readonly ITKLogger _logger;

    protected NetStatSessions() => _logger = TKLogger.GetLogger(GetType().Name);

    protected Dictionary<TKey, LongConnSession> Sessions { get; } = [];

    /// <summary>Counting never disturbs what is counted.</summary>
    protected void InvokeWithTryCatch(Action work)
    {
        if (!NetStatConfig.IsStatEnabled)
            return;
        try
        {
            work();
        }
        catch (Exception e)
        {
            _logger.Error(e);
        }
    }

    /// <summary>Makes a record of each session whose time has come. Called every frame.</summary>
    public void CheckInterval()
    {
        if (Sessions.Count == 0)
            return;
        long now = TKTimeUtils.GetUptime();
        foreach (var (_, session) in Sessions)
        {
            if (session.state == LongConnState.DISCONNECTED || now - session.intervalStartTime <= NetStatConfig.StatInterval)
                continue;
            session.intervalStartTime = now;
            session.ForceFlush();
        }
    }

    public void ResetInterval()
    {
        foreach (var (_, session) in Sessions)
            session.intervalStartTime = TKTimeUtils.GetUptime();
    }

    public void ForceFlushAll()
    {
        foreach (var (_, session) in Sessions)
            session.ForceFlush();
    }
}
