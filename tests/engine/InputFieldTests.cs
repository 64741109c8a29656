/*
 * Drives a text field through simulated taps, keys, typed text and input method compositions, then
 * checks its content, the text it shows and what it reports. Each test gets its own run of the
 * engine and its own host, whose clipboard and caret it reads. The host is static state, so the
 * constructor replaces it and Dispose puts the former one back.
 */
namespace Snoutkin.Engine.Tests;

public sealed class InputFieldTests : IDisposable
{
    private readonly EngineRun _run = new();
    /// <summary>
    /// Initialisers run in the order they are written, so this holds the host that is current once
    /// the run exists.
    /// </summary>
    private readonly Host _hostBefore = Host.Current;
    private readonly InputField _field;

    private sealed class Listener : Host
    {
        public Rect Caret { get; private set; }
        /// <summary>
        /// Keeps the last caret rectangle the field sent to the host, as a test has no other view
        /// of it.
        /// </summary>
        public override void PlaceTyping(Rect caret) => Caret = caret;
    }

    public InputFieldTests()
    {
        Host.Current = new Listener();
        var node = new Node("Name") { SizeDelta = (300, 60) };
        var text = new Node("Text", node);
        text.Stretch();
        text.Add<Text>();
        new Node("Placeholder", node);
        _field = node.Add<InputField>();
        // The node joins the stage last, when its text, placeholder and field are all in place.
        node.SetParent(Stage.Root);
    }

    public void Dispose()
    {
        // The run ends while the listener is still the current host; only then does the former
        // host return.
        _run.Dispose();
        Host.Current = _hostBefore;
    }

    [Fact]
    public void EditsWithKeysSelectionAndClipboard()
    {
        _run.Tap("Name");
        _run.Type("hello big world");
        // The caret goes from the end to before "world". With shift held, the next step selects
        // "big ", which the cut moves to the clipboard.
        _run.Key(Key.Left, control: true);
        _run.Key(Key.Left, control: true, shift: true);
        _run.Key(Key.X, control: true);
        Assert.Equal(("hello world", "big "), (_field.Content, Host.Current.Clipboard));
        _run.Key(Key.End);
        _run.Key(Key.Backspace);
        _run.Key(Key.V, control: true);
        Assert.Equal("hello worlbig ", _field.Content);
        _run.Key(Key.A, control: true);
        // Typing replaces the selected text. The accented e has two UTF-16 units and the astronaut
        // five, yet each must go with a single Backspace.
        _run.Type("e\u0301👩‍🚀");
        _run.Key(Key.Backspace);
        Assert.Equal("e\u0301", _field.Content);     // one letter goes at a time, however many units it has
        _run.Key(Key.Backspace);
        Assert.Equal("", _field.Content);
    }

    [Fact]
    public void AnInputMethodComposesBeforeItWrites()
    {
        _field.Content = "ab";
        _run.Tap("Name");
        _field.Caret = 1;
        var place = ((Listener)Host.Current).Caret;
        // The pattern always matches and only names the field's middle. The caret's rectangle has
        // to reach both below and above it.
        Assert.True(EngineRun.PlaceOf(_field.Node).Y is var middle && place.Y < middle && place.Top > middle, "the list of the input method belongs beside the caret");
        _run.Compose("ni");
        // With the caret at 1 the composed letters appear between a and b in the shown text, while
        // Content stays "ab" until something is written.
        Assert.Equal(("ab", "anib"), (_field.Content, _run.TextOf("Text")));
        _run.Key(Key.Backspace);                      // the input method's own key
        Assert.Equal("ab", _field.Content);
        _run.Compose("");
        _run.Type("你");
        Assert.Equal(("a你b", "a你b"), (_field.Content, _run.TextOf("Text")));
        _run.Compose("녕");
        _run.Tap(new Vec2(5, 5));
        Assert.Equal("a你녕b", _field.Content);       // Korean is composed up to its last letter: leaving does not lose it
    }

    [Fact]
    public void ItReportsEveryChangeAndEveryEnd()
    {
        var notes = new List<string>();
        _field.CharacterLimit = 5;
        // Setting Content in the handler reports again, but only if the value differs. "a☀b" is
        // noted, its replacement "ab" is noted, and setting "ab" once more ends the chain.
        _field.OnValueChanged = value =>
        {
            notes.Add(value);
            _field.Content = value.Replace("☀", "");
        };
        _field.OnEndEdit = value => notes.Add("end " + value);
        _run.Tap("Name");
        _run.Type("a☀b");
        // Five letters are the limit: "abcde" fits and the thumb is cut off. The whole text
        // arrives as one change.
        _run.Type("cde👍");
        _run.Key(Key.Escape);
        // The field uses Escape up, so the game must not see the same key press.
        Assert.False(PlayerInput.WasPressed(Key.Escape));
        Assert.True(_field.WasCancelled);
        _run.Tap("Name");
        _run.Tap(new Vec2(5, 5));
        Assert.Equal("a☀b|ab|abcde|end abcde|end abcde", string.Join("|", notes));
        Assert.Null(PlayerInput.Typing);
    }

    [Fact]
    public void APasswordIsNeitherShownNorCopied()
    {
        _field.IsPassword = true;
        _run.Tap("Name");
        _run.Type("secret");
        _run.Key(Key.A, control: true);
        _run.Key(Key.C, control: true);
        Assert.Equal(("••••••", ""), (_run.TextOf("Text"), Host.Current.Clipboard));
    }

    [Fact]
    public void TheFieldLetsGoWhenItIsHidden()
    {
        _run.Tap("Name");
        // Hiding the node takes the focus away, so the text typed afterwards reaches nobody.
        _field.Node.SetActive(false);
        _run.Type("lost");
        Assert.Equal((false, ""), (_field.IsFocused, _field.Content));
    }
}
