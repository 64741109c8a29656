/*
 * Offers the two persons of FacebookTestClient and passes the choice to a callback. Ask loads the
 * page and sets the callback; Awake gives the buttons their names and handlers. Each of the three
 * buttons leads to Choose, with its person or, for the close button, with null. If the page cannot
 * be loaded, the callback gets null too.
 */
namespace Snoutkin.Client;

/// <summary>The page of the stand-in for Facebook: two persons, and a way out.</summary>
public sealed class FacebookSignIn : Component
{
    private const string Path = "Assets/Login/FacebookSignIn";

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/First")] private Button _firstBtn = null!;
    [Child("Panel/Content/Second")] private Button _secondBtn = null!;
    private Action<FacebookTestClient.Person?>? _onChoice;

    public static void Ask(Action<FacebookTestClient.Person?> onChoice) => FacebookPages.Show<FacebookSignIn>(Path, page => page._onChoice = onChoice, () => onChoice(null));

    protected override void Awake()
    {
        _closeBtn.OnClick += () => Choose(null);
        // Relies on Persons having at least two entries.
        Fill(_firstBtn, FacebookTestClient.Persons[0]);
        Fill(_secondBtn, FacebookTestClient.Persons[1]);
    }

    private void Fill(Button button, FacebookTestClient.Person person)
    {
        // The button needs a child "Text" with a Text component; without it this throws.
        button.Node.Find("Text")!.Get<Text>()!.Content = person.Name;
        button.OnClick += () => Choose(person);
    }

    private void Choose(FacebookTestClient.Person? person)
    {
        Node.Destroy();
        var callback = _onChoice;
        _onChoice = null;
        callback?.Invoke(person);
    }

    /// <summary>Whatever takes the page away counts as giving up.</summary>
    protected override void OnDestroy() => _onChoice?.Invoke(null);
}
