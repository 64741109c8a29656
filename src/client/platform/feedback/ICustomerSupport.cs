namespace Snoutkin.Client;

/// <summary>An outside support service that opens a screen of its own over the game.</summary>
public interface ICustomerSupport
{
    void Initialize(string language, Action onInitialized);
    void UpdateUserInfo(string userId, string userName, string userTags, string customData);

    /// <returns>Whether the screen has opened.</returns>
    bool Show(string entranceId);
}

/// <summary>For systems without such a service.</summary>
public sealed class NoCustomerSupport : ICustomerSupport
{
    public void Initialize(string language, Action onInitialized) => onInitialized();
    public void UpdateUserInfo(string userId, string userName, string userTags, string customData) { }
    public bool Show(string entranceId) => false;
}
