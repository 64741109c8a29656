/*
 * Carries what a caller wants from a common dialog or the help panel: texts, callbacks and a few
 * switches. A caller builds one of these objects and hands it over when opening the window; the
 * dialog's OnOpen tests its type and copies or keeps what it needs. The base class holds what the
 * dialogs share, and the derived ones add what a single dialog understands.
 */
namespace Snoutkin.Client;

/// <summary>What every common dialog is opened with.</summary>
public class UICommonDialogBaseParam(string content, Action? callback = null, string confirmButtonTextStr = "")
{
    public string Content = content;

    /// <summary>Run after the confirm button has closed the window.</summary>
    public Action? ConfirmCallback = callback;

    /// <summary>Empty keeps the words of the template.</summary>
    public string ConfirmButtonTextStr = confirmButtonTextStr;
    public BackButtonInteractiveType BackButtonReponseType = BackButtonInteractiveType.Response;

    /// <summary>
    /// Changes this object and returns it as the base type, so put it last in a chain; members of a
    /// derived class are out of reach after it.
    /// </summary>
    public UICommonDialogBaseParam SetBackButtonResponseType(BackButtonInteractiveType backType)
    {
        BackButtonReponseType = backType;
        return this;
    }
}

/// <summary>
/// The constructor takes no words for the confirm button; set ConfirmButtonTextStr in an
/// initializer, as UICommonDialog.AskToLeaveIsland does.
/// </summary>
public sealed class UICommonDialogParam(string content, string title, Action? callback = null) : UICommonDialogBaseParam(content, callback)
{
    public string Title = title;

    /// <summary>What is confirmed cannot be undone: a red button, and a green way back.</summary>
    public bool IsFinal;
}

public enum UICommonDialogSnoutType { OneButton = 0, TwoButton = 1 }

public sealed class UICommonDialogSnoutParam(string content = "", bool isHappy = true, Action? callback = null, string confirmText = "",
    Action? cancelCallback = null, string cancelText = "") : UICommonDialogBaseParam(content, callback, confirmText)
{
    public bool IsHappy = isHappy;
    public Action? CancelCallback = cancelCallback;
    public string CancelBtnTextStr = cancelText;
    /// <summary>
    /// Follows from the callback alone: a cancel text without a cancel callback still gives one
    /// button. For a cancel button that merely closes, set this field to TwoButton afterwards.
    /// </summary>
    public UICommonDialogSnoutType DialogSnoutType = cancelCallback == null ? UICommonDialogSnoutType.OneButton : UICommonDialogSnoutType.TwoButton;
}

/// <param name="cost">The diamonds to be spent.</param>
public sealed class UICommonDialogDiamondParam(int cost, string content = "", Action? callback = null, string confirmText = "")
    : UICommonDialogBaseParam(content.Length > 0 ? content : StringUtils.Format(Language.GetText("Common.Dialog.PurchaseDiamondConfirm", true), cost),
        callback, confirmText)
{
    /// <summary>
    /// The constructor has already worked the cost into the default question. A later change here
    /// leaves that text as it is, and a content passed in replaces the question, price included.
    /// </summary>
    public int Cost = cost;
}

public sealed class UICommonHelpPanelParam(string title, string content, bool isSmall = false)
{
    /// <summary>
    /// With one string it is the content, under the common help title; with two, the title comes
    /// first.
    /// </summary>
    public UICommonHelpPanelParam(string content, bool isSmall = false) : this(Language.GetText("Common.Help.Title", true), content, isSmall) { }

    public string Title = title;
    public string Content = content;
    public bool IsSmall = isSmall;
}
