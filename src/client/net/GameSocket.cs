namespace Snoutkin.Client;

/// <summary>The connection to the game server.</summary>
public sealed class GameSocket
{
    public void Connect() { }
    public void Update() { }
    public void Disconnect() { }
}
