namespace Snoutkin.Client;

/// <summary>
/// Stands in for Facebook on machines that have no client of it: two persons who are friends, and a page on which the player
/// says who of them to be. The game's own servers know them by their tokens.
/// </summary>
public sealed class FacebookTestClient : IFacebookClient
{
    public sealed record Person(string Id, string Name, string Token);

    public static readonly Person[] Persons = [new("100001", "Ada Tidewater", "test-person-ada"), new("100002", "Bo Driftwood", "test-person-bo")];

    /// <summary>Linking an account ends the session and begins another: whoever has just been chosen is not asked for again.</summary>
    private const double SecondsRemembered = 15;

    private Person? _person, _justChosen;
    private double _chosenAt;

    public bool IsInitialized { get; private set; }
    public bool IsLoggedIn => _person != null;
    public string AccessToken => _person?.Token ?? "";

    /// <summary>Lets somebody choose a person, or none. Tests choose by themselves.</summary>
    public Action<Action<Person?>> Ask { get; set; } = FacebookSignIn.Ask;

    public void Init(Action onComplete)
    {
        IsInitialized = true;
        // Who was logged in stays so over a restart, as with the real client.
        _person = Array.Find(Persons, static p => p.Token == LoginPlatformFacebook.LocalCachedAccessToken);
        onComplete();
    }

    public void ActivateApp() { }

    public void LogInWithReadPermissions(string[] permissions, Action<bool, string> onResult)
    {
        var remembered = Clock.Uptime - _chosenAt < SecondsRemembered ? _justChosen : null;
        _justChosen = null;
        if (remembered != null)
            LogIn(remembered);
        else
            Ask(person =>
            {
                (_justChosen, _chosenAt) = (person, Clock.Uptime);
                LogIn(person);
            });

        void LogIn(Person? person)
        {
            _person = person;
            onResult(person == null, "");
        }
    }

    public void LogOut() => _person = null;

    public void ShareLink(string contentUrl, string title, string description, string photoUrl, Action<bool, string> onResult) => onResult(IsLoggedIn, "");

    public void FeedShare(string toId, string link, string linkName, string linkCaption, string linkDescription, string picture, Action<bool, string> onResult) =>
        onResult(IsLoggedIn, "");

    public void AppRequest(string message, string[]? recipients, string data, string title, Action<bool, string[]> onResult) =>
        onResult(IsLoggedIn, recipients ?? [.. Persons.Where(p => p != _person).Select(static p => p.Id)]);

    public void DeleteRequest(string requestId) { }
    public void GetPicture(string userId, Action<Texture?, string> onResult) => onResult(null, "the test persons have no pictures");
}
