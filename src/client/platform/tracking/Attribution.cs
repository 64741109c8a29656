namespace Snoutkin.Client;

/// <summary>An event for the attribution service, under the token that it gave the event.</summary>
public sealed record AttributionEvent(string Token, Dictionary<string, string> CallbackParameters);

/// <summary>
/// The attribution service as the game sees it. Phones bring one along; a desktop has none, so nothing is known about the device
/// and events end here, unless whoever starts the program puts a service in this place.
/// </summary>
public class Attribution
{
    public static Attribution Service { get; set; } = new();

    public virtual string DeviceId => "";

    /// <summary>How the device came to the game, if the service knows.</summary>
    public virtual string? TrackerName => null;

    public virtual void Start(string appToken) { }
    public virtual void Track(AttributionEvent attributionEvent) { }
}
