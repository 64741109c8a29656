namespace Snoutkin.Client;

/// <summary>How one of its pages was left: "RawResult" is its own JSON, "To" are the people it went to.</summary>
public sealed record FacebookResult(bool Cancelled, string Error, string RawResult, string[] To)
{
    public static FacebookResult Cancel => new(true, "", "", []);
}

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

    void ShareLink(string contentUrl, string title, string description, string photoUrl, Action<FacebookResult> onResult);
    void FeedShare(string toId, string link, string linkName, string linkCaption, string linkDescription, string picture, Action<FacebookResult> onResult);

    /// <param name="recipients">None: the player chooses.</param>
    /// <param name="filters">Among whom; "app_non_users" are those who do not play yet.</param>
    void AppRequest(string message, string[]? recipients, string[]? filters, string data, string title, Action<FacebookResult> onResult);

    /// <summary>Messenger's card for one friend.</summary>
    void SendCard(string title, string text, string picture, string button, string link, FacebookMessengerReceiver receiver);

    void DeleteRequest(string requestId);
    void GetPicture(string userId, Action<Texture?, string> onResult);
}
