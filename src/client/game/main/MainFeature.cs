/*
 * Registers the managers and windows of the main screen: managers go in with a number, windows
 * with an ID and a path.
 */
namespace Snoutkin.Client;

public sealed class MainFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<GameGeneralMiniLogicMgr>(8);
        on.Manager<UIMainMgr>(18);
        on.Manager<AutoPopupLogicMgr>(61);
        on.Window(WinID.UIMainEntrance, "MainEntrance/UI_MainEntrance");
        on.Window(WinID.UIMainMenuPanel, "MainMenu/UI_MainMenu");
    }
}
