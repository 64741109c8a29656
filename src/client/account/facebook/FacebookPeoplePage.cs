/*
 * Shows people from the server and reports the ids of those chosen. Show loads the page and Fill
 * starts the request; its rows are drawn by FacebookPersonItem, whose clicks come back to Choose.
 * Page and rows share the list _chosen. Send reports the choice, while closing the page or failing
 * to load it reports an empty one; a logout reports nothing.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <param name="Kind">Tells the servers whom to offer: a filter, or the link of a card.</param>
/// <param name="Most">How many can be chosen.</param>
public sealed record FacebookChoice(string Title, string Text, string Kind, int Most);

/// <summary>The stand-in's page on which the player chooses people.</summary>
public sealed class FacebookPeoplePage : Component
{
    private const string Path = "Assets/Share/PeoplePage";

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Send")] private Button _sendBtn = null!;
    [Child("Panel/Content/Title")] private Text _title = null!;
    [Child("Panel/Content/Text")] private Text _text = null!;
    [Child("Panel/Content/List")] private VirtualList _list = null!;
    [Child("Panel/Content/NoDataHint")] private Node _nobody = null!;

    private readonly List<string> _chosen = [];
    private List<GameFriendData> _people = [];
    private int _most;
    /// <summary>
    /// Doubles as the sign that an answer is still owed: whoever takes it sets it to null, and
    /// OnDestroy then stays silent.
    /// </summary>
    private Action<string[]>? _onChoice;

    /// <param name="onChoice">Gets their ids; none when the player gives up.</param>
    public static void Show(FacebookChoice choice, Action<string[]> onChoice) => FacebookPages.Show<FacebookPeoplePage>(Path, page => page.Fill(choice, onChoice), () => onChoice([]));

    protected override void Awake()
    {
        // Nobody is left to hear about it.
        this.Hear(EventNames.Logout, _ =>
        {
            // Must come before the destruction, since OnDestroy would otherwise report an empty
            // choice.
            _onChoice = null;
            Node.Destroy();
        });
        _closeBtn.OnClick += Node.Destroy;
        _sendBtn.OnClick += Send;
        _nobody.SetActive(false);
        _list.OnRequestItem = item =>
        {
            var person = _people[item.Index];
            // The row gets the current choice along with the person, so its mark is right as soon
            // as it is filled.
            item.gameObject.Get<FacebookPersonItem>()!.SetData(person, _chosen, Choose);
        };
    }

    private void Fill(FacebookChoice choice, Action<string[]> onChoice)
    {
        (_most, _onChoice) = (choice.Most, onChoice);
        (_title.Content, _text.Content) = (choice.Title, choice.Text);
        // Nothing is chosen yet, so this locks the send button.
        ShowChosen();
        StartRoutine(Load(choice.Kind));
    }

    private IEnumerator Load(string kind) => HTTP.Ask("platform/people", new WebForm { { "kind", kind } }, reply =>
    {
        // The player may have left the page before the answer came.
        if (!this.IsAlive())
            return;
        _people = [.. JsonUtils.GetArray(reply, "list").Select(static row => new GameFriendData(row))];
        _nobody.SetActive(_people.Count == 0);
        _list.Rebuild(_people.Count);
    });

    /// <summary>
    /// Toggles one person: a second click removes the id again. When the list is full, the oldest
    /// choice makes room: with a limit of 1 and A chosen, a click on B leaves B alone.
    /// </summary>
    private void Choose(string id)
    {
        if (!_chosen.Remove(id))
        {
            // With room for one the latest counts.
            if (_chosen.Count >= _most)
                _chosen.RemoveAt(0);
            _chosen.Add(id);
        }
        ShowChosen();
    }

    private void ShowChosen()
    {
        Utils.SetButtonLocked(_sendBtn, _chosen.Count == 0);
        // Reaches the rows that exist at the moment; others get their mark from SetData when the
        // list asks for them.
        foreach (var item in _list.Node.GetAllInChildren<FacebookPersonItem>())
            item.ShowChosen(_chosen);
    }

    private void Send()
    {
        // The callback is taken out before the page goes, so that OnDestroy does not report giving
        // up as well.
        var onChoice = _onChoice;
        _onChoice = null;
        Node.Destroy();
        onChoice?.Invoke([.. _chosen]);
    }

    /// <summary>Whatever takes the page away counts as giving up.</summary>
    protected override void OnDestroy() => _onChoice?.Invoke([]);
}

/// <summary>One person to choose.</summary>
public sealed class FacebookPersonItem : Component
{
    [Child] private Button _button = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _name = null!;
    [Child("Check/Mark")] private Node _mark = null!;

    private GameFriendData? _person;
    private Action<string>? _onClick;

    /// <summary>
    /// Wired once, while the handler reads the fields at the click: a row filled again with another
    /// person reports that person's id.
    /// </summary>
    protected override void Awake() => _button.OnClick += () => _onClick?.Invoke(_person!.SiteUid);

    public void SetData(GameFriendData person, List<string> chosen, Action<string> onClick)
    {
        (_person, _onClick) = (person, onClick);
        _avatar.SetPlayerData(person);
        _name.Content = person.Name;
        ShowChosen(chosen);
    }

    /// <summary>
    /// A row that has not been filled yet has no person and shows no mark.
    /// </summary>
    public void ShowChosen(List<string> chosen) => _mark.SetActive(_person != null && chosen.Contains(_person.SiteUid));
}
