/*
 * Shows the mascot's message with one or two buttons. OnOpen lets the base class set text and
 * confirm callback, then keeps the parameters in _param, from which it takes the mood, the button
 * words and the layout, and later the cancel action.
 */
namespace Snoutkin.Client;

/// <summary>The mascot asks or tells something, happy or cross.</summary>
public sealed class UICommonDialogSnout : UICommonDialogBase
{
    [Child("Mascot")] private ClipPlayer _snoutSkeleton = null!;
    [Child("Panel/Content/Cancel")] private Button _cancelButton = null!;
    [Child("Panel/Content/Cancel/Text")] private Text _cancelButtonText = null!;
    private UICommonDialogSnoutParam _param = new();

    public static void Show(UICommonDialogSnoutParam? param = null, Action<object?>? closeCallback = null) =>
        Open(WinID.UICommonDialogSnout, param ?? new UICommonDialogSnoutParam(), closeCallback);

    protected override void OnAwake()
    {
        base.OnAwake();
        _cancelButton.OnClick += OnCancelBtnClickHandler;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Other or missing parameters give the defaults: a happy mascot and a single button.
        _param = openParams as UICommonDialogSnoutParam ?? new UICommonDialogSnoutParam();
        _snoutSkeleton.Play(_param.IsHappy ? "happy" : "angry");
        // Must follow base.OnOpen, which would keep the template's words for an empty text; here
        // the translated common word takes their place.
        _confirmButtonText.Content = Or(_param.ConfirmButtonTextStr, "Common.ButtonText.Confirm");
        _cancelButtonText.Content = Or(_param.CancelBtnTextStr, "Common.ButtonText.Cancel");
        ShowButtons(_param.DialogSnoutType == UICommonDialogSnoutType.TwoButton);
    }

    private static string Or(string text, string key) => text.Length > 0 ? text : Language.GetText(key, true);

    /// <summary>A single button stands in the middle.</summary>
    private void ShowButtons(bool both)
    {
        _cancelButton.Node.SetActive(both);
        // Mirrors the cancel button's place: with that at 110, confirm goes to -110.
        _confirmButton.SetAnchoredPosX(both ? -_cancelButton.Node.AnchoredPosition.X : 0);
    }

    private void OnCancelBtnClickHandler()
    {
        // Taken before closing, since _param changes if the dialog is opened again meanwhile.
        var action = _param.CancelCallback;
        CloseWithoutParam();
        action?.Invoke();
    }
}
