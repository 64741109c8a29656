namespace Snoutkin.Server;

/// <summary>Where the parts of this server are reached; known once it listens.</summary>
public sealed class Addresses
{
    private string? _host;

    /// <summary>The base of all web requests, with a slash at its end.</summary>
    public string Web => $"http://{Host}/";
    public string Content => $"{Web}cdn/";
    public string Gateway => $"ws://{Host}/gateway";
    public string Broadcast => $"ws://{Host}/broadcast";
    public string Chat => $"ws://{Host}/chat";

    /// <summary>Name and port, as "127.0.0.1:17600".</summary>
    internal string Host
    {
        get => _host ?? throw new InvalidOperationException("The server does not listen yet.");
        set => _host = value;
    }
}
