using System.Collections;

namespace Snoutkin.Client;

/// <summary>Hears what the servers tell all players.</summary>
public sealed class WebSocketClient
{
    public IEnumerator Heartbeat()
    {
        yield break;
    }

    public void Disconnect() { }
}
