namespace Snoutkin.Client;

/// <summary>Root of the maker's platform services.</summary>
public sealed class HublineContext
{
    public static HublineContext Instance { get; } = new();

    public void AddPlugin<T>() where T : HublinePlugin, new() { }
    public void StartUp() { }
    public void OnGamePlayerLogin(string uid, Dictionary<string, string> extraParams) { }
    public void OnGamePlayerLogout() { }
}

public abstract class HublinePlugin;
