/*
 * Shows one dialog for three cases, told apart by GameUpdatePanelParams: an optional update, a
 * forced one and a maintenance notice. GameUpdateMgr fills the parameters and opens the window;
 * OnOpen copies the texts and decides which buttons are visible. Press then runs the chosen
 * callback and closes the dialog where the parameters allow it.
 */
namespace Snoutkin.Client;

/// <summary>What the update dialog shows, and what its buttons do.</summary>
public sealed class GameUpdatePanelParams
{
    public string Title = "", Content = "", ConfirmStr = "", CancelStr = "";
    public Action? ConfirmCallback, CancelCallback;

    /// <summary>The dialog stays, and only its confirm button can be pressed.</summary>
    public bool IsForceUpdate;

    /// <summary>A button closes the dialog after its action.</summary>
    public bool IsAutoClose;

    public GameUpdatePanelParams() { }

    public GameUpdatePanelParams(string title, string content, string confirmStr, Action? confirmCallback, string cancelStr, Action? cancelCallback,
        bool isForceUpdate, bool isAutoClose)
    {
        (Title, Content, ConfirmStr, CancelStr) = (title, content, confirmStr, cancelStr);
        (ConfirmCallback, CancelCallback, IsForceUpdate, IsAutoClose) = (confirmCallback, cancelCallback, isForceUpdate, isAutoClose);
    }
}

/// <summary>Offers an update, demands it, or announces maintenance.</summary>
public sealed class GameUpdatePanel : UIWin
{
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Buttons/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Buttons/Cancel")] private Button _cancelBtn = null!;
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Text")] private Text _contentText = null!;
    [Child("Panel/Content/Buttons/Confirm/Text")] private Text _confirmText = null!;
    [Child("Panel/Content/Buttons/Cancel/Text")] private Text _cancelText = null!;
    [Child("Panel/Ribbon")] private Node _ribbon = null!;
    [Child("Panel/RibbonShadow")] private Node _ribbonShadow = null!;
    /// <summary>
    /// Replaced at each opening and never null, so the handlers need no check for it.
    /// </summary>
    private GameUpdatePanelParams _data = new();

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += CloseWithoutParam;
        // The lambdas read _data when pressed, not when attached, so subscribing once here serves
        // later openings with other parameters.
        _confirmBtn.OnClick += () => Press(_data.ConfirmCallback);
        _cancelBtn.OnClick += () => Press(_data.CancelCallback);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Parameters of another type, or none, give an empty dialog with only the close button.
        _data = openParams as GameUpdatePanelParams ?? new GameUpdatePanelParams();
        (_titleText.Content, _contentText.Content) = (_data.Title, _data.Content);
        (_confirmText.Content, _cancelText.Content) = (_data.ConfirmStr, _data.CancelStr);
        // A notice without a title, such as the maintenance one, hides the ribbon together with
        // its shadow.
        _ribbon.SetActive(_data.Title.Length > 0);
        _ribbonShadow.SetActive(_data.Title.Length > 0);
        // A forced update shows this button even without a callback, as it is the only one left.
        // The maintenance notice has a confirm callback but no cancel callback, so it shows
        // confirm and close.
        _confirmBtn.Node.SetActive(_data.IsForceUpdate || _data.ConfirmCallback != null);
        // A forced update hides cancel although ShowUpdatePanel passes a callback for it.
        _cancelBtn.Node.SetActive(!_data.IsForceUpdate && _data.CancelCallback != null);
        _closeBtn.Node.SetActive(!_data.IsForceUpdate);
    }

    private void Press(Action? action)
    {
        action?.Invoke();
        // The action has already run by now. A forced dialog stays open even with IsAutoClose set,
        // so the player can press confirm again after returning from the store.
        if (!_data.IsForceUpdate && _data.IsAutoClose)
            CloseWithoutParam();
    }

    /// <summary>Nothing waits behind a forced update, so it cannot be put away.</summary>
    public override void HandlerForBackButton()
    {
        if (!_data.IsForceUpdate)
            base.HandlerForBackButton();
    }
}
