/*
 * Holds the parts of a small dialog, filled from the child paths named in the attributes, for its
 * owner to set texts and handlers; ShowBtns switches between the two button layouts.
 */
namespace Snoutkin.Client;

/// <summary>The frame of a small dialog inside another window: one wide button or two.</summary>
public sealed class UISmallWin : Component
{
    [Child("Title")] public Text titleText = null!;
    [Child("LargeButton/Text")] public Text largeBtnText = null!;
    [Child("Buttons/Left/Text")] public Text leftBtnText = null!;
    [Child("Buttons/Right/Text")] public Text rightBtnText = null!;
    [Child("CloseButton")] public Button closeBtn = null!;
    [Child("LargeButton")] public Button largeBtn = null!;
    [Child("Buttons/Left")] public Button leftBtn = null!;
    [Child("Buttons/Right")] public Button rightBtn = null!;
    [Child("Content")] public Node contentTrans = null!;
    [Child("Buttons")] private Node _buttons = null!;

    /// <summary>
    /// Exactly one layout is active afterwards: true shows Left and Right, false the single
    /// LargeButton.
    /// </summary>
    public void ShowBtns(bool showTwoBtn)
    {
        _buttons.SetActive(showTwoBtn);
        largeBtn.Node.SetActive(!showTwoBtn);
    }
}
