namespace Snoutkin.Client;

/// <summary>Title, text, confirm: notices, errors, questions.</summary>
public sealed class UICommonDialog : UICommonDialogBase
{
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;

    public static void Show(string content, string title, Action? callback = null) =>
        Open(WinID.UICommonDialog, new UICommonDialogParam(content, title, callback));

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is UICommonDialogParam param)
            _titleText.Content = param.Title;
    }
}
