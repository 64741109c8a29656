namespace Snoutkin.Client;

/// <summary>What the game asks of Facebook. Callbacks come on the main thread.</summary>
public interface IFacebookClient
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    /// <summary>Empty while nobody is logged in.</summary>
    string AccessToken { get; }

    void Init(Action onComplete);
    void ActivateApp();

    /// <summary>The callback hears whether the player gave up, and the error if there was one; <see cref="IsLoggedIn"/> tells the result.</summary>
    void LogInWithReadPermissions(string[] permissions, Action<bool, string> onResult);

    void LogOut();

    void ShareLink(string contentUrl, string title, string description, string photoUrl, Action<bool, string> onResult);
    void FeedShare(string toId, string link, string linkName, string linkCaption, string linkDescription, string picture, Action<bool, string> onResult);

    /// <param name="recipients">None: the player chooses among friends.</param>
    void AppRequest(string message, string[]? recipients, string data, string title, Action<bool, string[]> onResult);

    void DeleteRequest(string requestId);
    void GetPicture(string userId, Action<Texture?, string> onResult);
}
