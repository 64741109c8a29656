/*
 * Shows a titled message with a confirm button, and in its final form a red button, a way to stay
 * and the mascot. Show and AskToLeaveIsland build the parameters and open the window; OnOpen lets
 * the base class fill in text and callback, then sets the title and the form. The window may have
 * served another dialog before, so each opening sets the form in full, either way.
 */
namespace Snoutkin.Client;

/// <summary>Title, text, confirm: notices, errors, questions.</summary>
public sealed class UICommonDialog : UICommonDialogBase
{
    private const float BesideStay = -116;
    private static readonly Color RedOutline = Color.Parse("#7F1238");

    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Stay")] private Node _stay = null!;
    [Child("Mascot")] private Node _mascot = null!;
    [FromTemplate] private Sprite? _redButton;
    private (Sprite? Button, Color Outline)? _usual;

    public static void Show(string content, string title, Action? callback = null) =>
        Open(WinID.UICommonDialog, new UICommonDialogParam(content, title, callback));

    /// <summary>Signing in leads to the island of an account, away from that of this computer's guest.</summary>
    public static void AskToLeaveIsland(string textKey, Action signIn) => Open(WinID.UICommonDialog, new UICommonDialogParam(
        StringUtils.FormatLanguage(textKey, Language.GetText("Login.Button.Continue"), Language.GetText("Settings.SettingPanel.Bind")),
        Language.GetText("Common.Dialog.Title"), signIn) { ConfirmButtonTextStr = Language.GetText("Login.Button.Facebook"), IsFinal = true });

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is UICommonDialogParam param)
            _titleText.Content = param.Title;
        // Parameters of another kind count as not final, which also takes back a red look left
        // from before.
        ShowFinal(openParams is UICommonDialogParam { IsFinal: true });
    }

    private void ShowFinal(bool isFinal)
    {
        var button = _confirmButton.Node.Get<Image>()!;
        var outline = _confirmButtonText.Get<Outline>()!;
        // Read once, before the first change; at a later opening the button might already be red.
        _usual ??= (button.Sprite, outline.Color);
        (button.Sprite, outline.Color) = isFinal ? (_redButton, RedOutline) : _usual.Value;
        // Moves the confirm button aside to make room for the way back, or to the middle when it
        // stands alone; its height stays.
        _confirmButton.Node.AnchoredPosition = (isFinal ? BesideStay : 0, _confirmButton.Node.AnchoredPosition.Y);
        _stay.SetActive(isFinal);
        _mascot.SetActive(isFinal);
    }
}
