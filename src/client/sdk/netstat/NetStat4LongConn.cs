namespace Snoutkin.Client;

/// <summary>Counts how connections go.</summary>
public sealed class NetStat4LongConn
{
    public void SetDestination(int connectionID, string host, int port) { }
    public void OnStartConnect(int connectionID) { }
    public void OnConnected(int connectionID) { }
    public void OnConnectError(int connectionID) { }
    public void OnDisconnected(int connectionID) { }
}
