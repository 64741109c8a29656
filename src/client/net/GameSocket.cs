using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>The connection to the game server.</summary>
public sealed class GameSocket
{
    public void Connect() { }
    public void Update() { }
    public void Disconnect() { }

    public static IEnumerator SendProto(int cmd, IMessage msg, Action<PacketHead?, IMessage?>? callback)
    {
        callback?.Invoke(null, null);
        yield break;
    }
}
