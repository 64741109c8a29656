namespace Snoutkin.Client;

public sealed class NetStatPlugin : HublinePlugin
{
    private static readonly NetStat4LongConn LongConnection = new();

    public static NetStat4LongConn GetLongConnectionStat() => LongConnection;
}
