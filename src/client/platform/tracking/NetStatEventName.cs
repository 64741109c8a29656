namespace Snoutkin.Client;

/// <summary>Steps of the login whose time the maker's kit takes.</summary>
public static class NetStatEventName
{
    public const string AppUpdateEvent = nameof(AppUpdateEvent);
    public const string PreLoginEvent = nameof(PreLoginEvent);
    public const string GameLoginEvent = nameof(GameLoginEvent);
}
