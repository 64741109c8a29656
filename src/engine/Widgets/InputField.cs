namespace Snoutkin.Engine;

public enum InputLines
{
    /// <summary>Enter ends the typing.</summary>
    Single,
    /// <summary>Enter begins a new line.</summary>
    Multiple,
}

/// <summary>
/// A field to type in. The child "Text" shows what was typed, the child "Placeholder" what to type, unless other components
/// are given. A tap begins the typing; Enter, Escape or a press elsewhere ends it.
/// </summary>
public partial class InputField : Selectable, IPointerDown, IDragHandler, ITyping, IHitArea
{
    private readonly TextEditor _editor = new();
    private string _composition = "";
    private bool _isFocused;

    public Text? Text { get; set; }
    public Node? Placeholder { get; set; }

    /// <summary>Shows a dot for every letter, and gives nothing to the clipboard.</summary>
    public bool IsPassword { get; set; }

    public int CharacterLimit { get => _editor.Limit; set => _editor.Limit = value; }

    public InputLines Lines
    {
        get => _editor.IsMultiLine ? InputLines.Multiple : InputLines.Single;
        set => _editor.IsMultiLine = value == InputLines.Multiple;
    }

    public bool RaycastTarget { get; set; } = true;

    /// <summary>Called with the text after each change, also one by code. A listener may set the text again.</summary>
    public Action<string>? OnValueChanged { get; set; }

    /// <summary>Called with the text when the typing ends, also if nothing was changed.</summary>
    public Action<string>? OnEndEdit { get; set; }

    /// <summary>Whether the last typing was ended with Enter, or given up with Escape.</summary>
    public bool WasSubmitted { get; private set; }
    public bool WasCancelled { get; private set; }

    public bool IsFocused => _isFocused;

    /// <summary>What was typed so far, without letters that an input method is still composing.</summary>
    public string Content
    {
        get => _editor.Text;
        set => Change(() => _editor.SetText(value ?? ""));
    }

    public int Caret { get => _editor.Caret; set { _editor.MoveTo(value, false); Show(); } }

    public bool Contains(Vec2 world) => Node.Rect.Contains(Node.WorldToLocal(world));

    private void Change(Action edit)
    {
        string before = _editor.Text;
        edit();
        Show();
        if (_editor.Text != before)
            Log.GuardAll(OnValueChanged, _editor.Text, Node?.Name ?? nameof(InputField));
    }

    /// <summary>Begins the typing.</summary>
    public void Select()
    {
        if (_isFocused || !CanBeUsed)
            return;
        if (PlayerInput.Typing is InputField other)
            other.Deselect();
        (_isFocused, WasSubmitted, WasCancelled) = (true, false, false);
        PlayerInput.Typing = this;
        Host.Current.StartTyping();
        Show();
        OnSelect();
    }

    /// <summary>Ends the typing, as a press elsewhere does.</summary>
    public void Deselect()
    {
        if (!_isFocused)
            return;
        KeepComposition();
        _isFocused = false;
        _editor.MoveTo(_editor.Caret, false);
        if (ReferenceEquals(PlayerInput.Typing, this))
        {
            PlayerInput.Typing = null;
            Host.Current.StopTyping();
        }
        Show();
        Log.GuardAll(OnEndEdit, _editor.Text, Node.Name);
        OnDeselect();
    }

    /// <summary>Korean is composed up to the last letter: whoever taps on "Send" has not seen to its end.</summary>
    private void KeepComposition()
    {
        string composed = _composition;
        _composition = "";
        if (composed.Length > 0)
            Change(() => _editor.Insert(composed));
    }

    protected virtual void OnSelect() { }
    protected virtual void OnDeselect() { }

    void ITyping.OnPressElsewhere() => Deselect();

    void ITyping.OnText(in InputEvent e)
    {
        string text = e.Text;
        if (e.Kind == InputKind.Composition)
        {
            _composition = text;
            if (text.Length > 0 && _editor.HasSelection)
                Change(() => _editor.Insert(""));
            Show();
            return;
        }
        _composition = "";
        Change(() => _editor.Insert(text));
    }

    bool ITyping.OnKey(in InputEvent e)
    {
        // While letters are being composed, the keys belong to the input method.
        if (_composition.Length > 0)
            return true;
        bool word = e.Control, select = e.Shift;
        switch (e.Key)
        {
            case Key.Left: _editor.Move(-1, word, select); break;
            case Key.Right: _editor.Move(1, word, select); break;
            case Key.Up or Key.Down when _editor.IsMultiLine: MoveLine(e.Key == Key.Up, select); break;
            case Key.Home or Key.Up: _editor.MoveTo(0, select); break;
            case Key.End or Key.Down: _editor.MoveTo(_editor.Text.Length, select); break;
            case Key.Backspace: Change(() => _editor.Delete(true, word)); break;
            case Key.Delete: Change(() => _editor.Delete(false, word)); break;
            case Key.Enter when _editor.IsMultiLine: Change(() => _editor.Insert("\n")); break;
            case Key.Enter: WasSubmitted = true; Deselect(); break;
            case Key.Escape: WasCancelled = true; Deselect(); break;
            case Key.A when e.Control: _editor.SelectAll(); break;
            case Key.C or Key.X when e.Control: Copy(cut: e.Key == Key.X); break;
            case Key.V when e.Control: Change(() => _editor.Insert(Host.Current.Clipboard)); break;
            default: return false;
        }
        Show();
        return true;
    }

    private void Copy(bool cut)
    {
        if (!_editor.HasSelection || IsPassword)
            return;
        Host.Current.Clipboard = _editor.Selected;
        if (cut)
            Change(() => _editor.Insert(""));
    }

    private void MoveLine(bool up, bool select)
    {
        if (Text == null)
            return;
        var (foot, height) = Text.CaretAt(_editor.Caret);
        _editor.MoveTo(Text.IndexAt(foot + (0, up ? height * 1.5f : -height * .5f)), select);
    }

    public void OnPointerDown(PointerData pointer)
    {
        if (_composition.Length > 0)
        {
            KeepComposition();
            // The input method begins anew at the caret's new place.
            Host.Current.StopTyping();
            Host.Current.StartTyping();
        }
        Select();
        PlaceCaret(pointer, false);
    }

    void IDragHandler.OnBeginDrag(PointerData pointer) { }
    void IDragHandler.OnDrag(PointerData pointer) => PlaceCaret(pointer, true);
    void IDragHandler.OnEndDrag(PointerData pointer) { }

    private void PlaceCaret(PointerData pointer, bool select)
    {
        if (!_isFocused || Text == null)
            return;
        _editor.MoveTo(Text.IndexAt(Text.Node.WorldToLocal(pointer.WorldPosition)), select);
        Show();
    }

    protected internal override void Awake()
    {
        base.Awake();
        Text ??= Node.FindDeep("Text")?.Get<Text>();
        Placeholder ??= Node.FindDeep("Placeholder");
        Show();
    }

    protected internal override void OnDisable() => Deselect();
}
