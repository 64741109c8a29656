namespace Snoutkin.Server;

/// <summary>Where the parts of this server are reached.</summary>
/// <param name="host">Name and port, as "127.0.0.1:17600".</param>
public sealed class Addresses(string host)
{
    /// <summary>The base of all web requests, with a slash at its end.</summary>
    public string Web => $"http://{host}/";
    public string Content => $"{Web}cdn/";
    public string Gateway => $"ws://{host}/gateway";
    public string Broadcast => $"ws://{host}/broadcast";
    public string Chat => $"ws://{host}/chat";
}
