namespace Snoutkin.Client;

/// <summary>What the common dialogs share: a text, a confirm button that closes first and acts then, a close button that only closes.</summary>
public abstract class UICommonDialogBase : UIWin
{
    [Child("Panel/Content/Confirm")] protected Button _confirmButton = null!;
    [Child("Panel/Content/Message")] protected Text _contentText = null!;
    [Child("Panel/Content/Confirm/Text")] protected Text _confirmButtonText = null!;
    [Child("Panel/Content/Picture", Optional = true)] protected Node? _imageNode;
    private Action? _onConfirmCallback;
    private string? _usualConfirmText;

    /// <summary>Where a feature may put a picture of its own.</summary>
    public Node? ImageNode => _imageNode;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmButton.OnClick += OnConfirmButtonClicked;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not UICommonDialogBaseParam param)
            return;
        _backButtonType = param.BackButtonReponseType;
        _contentText.Content = param.Content;
        _onConfirmCallback = param.ConfirmCallback;
        _usualConfirmText ??= _confirmButtonText.Content;
        // The window may still say what the dialog before wanted.
        _confirmButtonText.Content = param.ConfirmButtonTextStr.Length > 0 ? param.ConfirmButtonTextStr : _usualConfirmText;
    }

    private void OnConfirmButtonClicked()
    {
        // The action may open this dialog again, with another action.
        var action = _onConfirmCallback;
        CloseWithoutParam();
        action?.Invoke();
    }

    /// <summary>Whoever taps twice is asked once.</summary>
    internal bool Says(object? openParams) => openParams is UICommonDialogBaseParam param && param.Content == _contentText.Content;

    public void SetConfirmCallback(Action? callback) => _onConfirmCallback = callback;

    protected static void Open(WinID id, object? param, Action<object?>? closeCallback = null) =>
        UIManager.Open(id, param, closeCallback);
}
