namespace Snoutkin.Client;

public sealed class NetStatPlugin : HublinePlugin
{
    private static readonly NetStat4LongConn LongConnection = new();
    private static readonly NetStat4ShortConn ShortConnection = new();

    public static NetStat4LongConn GetLongConnectionStat() => LongConnection;
    public static NetStat4ShortConn GetShortConnectionStat() => ShortConnection;

    /// <summary>Measures how long a step of the login takes.</summary>
    public static void LogEventBegin(string name) { }
    public static void LogEventEnd(string name) { }
}
