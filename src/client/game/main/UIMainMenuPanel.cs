/*
 * Keeps a menu window without content: Instance is null and opening does nothing.
 */
namespace Snoutkin.Client;

public sealed class UIMainMenuPanel : UIWin
{
    public static UIMainMenuPanel? Instance => null;

    public void TryOpenMainMenuPanel() { }
}
