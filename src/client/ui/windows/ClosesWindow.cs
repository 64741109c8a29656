namespace Snoutkin.Client;

/// <summary>On every close button. A window that gives the button a step of its own is left to that step.</summary>
public sealed class ClosesWindow : Component
{
    private Button _button = null!;

    /// <summary>So does a tap beside the panel on which it stands.</summary>
    public bool closesBeside { get; set; }

    protected override void Awake()
    {
        _button = Get<Button>()!;
        _button.OnClick += Close;
    }

    private void Close()
    {
        if (_button.OnClick == Close)
            Node.GetInParents<UIWin>()?.CloseWithoutParam();
    }
}
