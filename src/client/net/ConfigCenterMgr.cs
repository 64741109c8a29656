namespace Snoutkin.Client;

/// <summary>Loads the game's tables.</summary>
public sealed class ConfigCenterMgr : MonoSingleton<ConfigCenterMgr>
{
    public void ClearConfig() { }
}
