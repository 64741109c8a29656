namespace Snoutkin.Client;

/// <summary>Keeps the log files of this client.</summary>
public sealed class LoggerManager : ObjectSingleton<LoggerManager>
{
    public void StartUp() { }
    public void FlushWriteLog() { }
}
