using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// Stands in for Facebook on machines that have no client of it: two persons who are friends, a page on which the player says who
/// of them to be, and pages to post on and to choose people. The game's own servers know the persons by their tokens and carry
/// what is posted to the other inhabitants.
/// </summary>
public sealed class FacebookTestClient : IFacebookClient
{
    public sealed record Person(string Id, string Name, string Token);

    public static readonly Person[] Persons = [new("100001", "Ada Tidewater", "test-person-ada"), new("100002", "Bo Driftwood", "test-person-bo")];

    private const int MostPeople = 100;
    private const float PictureSeconds = 10;

    private Person? _person, _justChosen;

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
        // Linking an account ends the session and leads into the next one: whoever was chosen for that is not asked for again.
        var remembered = Global.autoLoginType == LoginType.Facebook ? _justChosen : null;
        _justChosen = null;
        if (remembered != null)
            LogIn(remembered);
        else
            Ask(person =>
            {
                _justChosen = person;
                LogIn(person);
            });

        void LogIn(Person? person)
        {
            _person = person;
            onResult(person == null, "");
        }
    }

    public void LogOut() => _person = null;

    public void ShareLink(string contentUrl, string title, string description, string photoUrl, Action<FacebookResult> onResult) =>
        FacebookSharePage.Show(new FacebookPost("", contentUrl, title, description, photoUrl), onResult);

    public void FeedShare(string toId, string link, string linkName, string linkCaption, string linkDescription, string picture, Action<FacebookResult> onResult) =>
        FacebookSharePage.Show(new FacebookPost(toId, link, linkCaption, linkDescription, picture), onResult);

    public void AppRequest(string message, string[]? recipients, string[]? filters, string data, string title, Action<FacebookResult> onResult)
    {
        if (recipients != null)
            Send(recipients);
        else
            FacebookPeoplePage.Show(new FacebookChoice(title, message, filters?.FirstOrDefault() ?? "", MostPeople), chosen =>
            {
                if (chosen.Length == 0)
                    onResult(FacebookResult.Cancel);
                else
                    Send(chosen);
            });

        void Send(string[] to) => CoroutineProxy.Start(HTTP.Ask("platform/request", new WebForm { { "to", string.Join(',', to) }, { "data", data }, { "text", message } }, reply =>
        {
            string[] reached = [.. JsonUtils.GetArray(reply, "to").Select(JsonUtils.ToString)];
            onResult(reply == null
                ? new FacebookResult(false, Language.GetText("Common.BadNetwork"), "", [])
                : new FacebookResult(false, "", new JObject { ["to"] = string.Join(',', reached) }.ToString(Formatting.None), reached));
        }, isTold: false));
    }

    public void DeleteRequest(string requestId) { }

    /// <summary>The faces of all who are known there lie beside the game's other pictures.</summary>
    public void GetPicture(string userId, Action<Texture?, string> onResult) =>
        DownloadHelper.DownloadTexture(GameConfig.CdnUrl + "img/people/" + userId + ".png", texture => onResult(texture, texture == null ? "no picture" : ""), PictureSeconds);

    public void SendCard(string title, string text, string picture, string button, string link, FacebookMessengerReceiver receiver) =>
        FacebookPeoplePage.Show(new FacebookChoice(title, text, link, 1), chosen =>
        {
            if (chosen.Length == 0)
            {
                receiver.OnNotSent();
                return;
            }
            receiver.StartAutoFakeCallback();
            CoroutineProxy.Start(HTTP.Ask("platform/card", new WebForm { { "to", chosen[0] }, { "text", title + " " + text }, { "link", link } }, reply =>
            {
                if (reply == null)
                    receiver.OnNotSent();
                else
                    receiver.OnShareResult("sent");
            }, isTold: false));
        });
}
