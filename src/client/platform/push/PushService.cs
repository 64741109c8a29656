namespace Snoutkin.Client;

/// <summary>
/// What brings notices to a device while the game is closed, as the game sees it. Phones have such a service; a desktop has none,
/// unless whoever starts the program puts one in this place.
/// </summary>
public class PushService
{
    public static PushService Current { get; set; } = new();

    public virtual bool IsAvailable => false;

    /// <summary>The name under which the service reaches this device. It can change, and come on any thread.</summary>
    public event Action<string>? TokenReceived;

    /// <summary>Tells who sent something.</summary>
    public event Action<string>? MessageReceived;

    public virtual void Subscribe(string topic) { }

    protected void TellToken(string token) => TokenReceived?.Invoke(token);
    protected void TellMessage(string sender) => MessageReceived?.Invoke(sender);
}
