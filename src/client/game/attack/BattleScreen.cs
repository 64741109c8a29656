namespace Snoutkin.Client;

/// <summary>What lies over the wheel has no place in an attack or a raid: messages, events and the menu.</summary>
internal static class BattleScreen
{
    public static void Enter(GameStateChannel battle) => ShowMainScreen(false, battle);
    public static void Leave(GameStateChannel battle) => ShowMainScreen(true, battle);

    private static void ShowMainScreen(bool show, GameStateChannel battle)
    {
        var states = GameStateMgr.Instance;
        states.SystemMsgVisible.SetValue(show, battle);
        states.UIMainEntranceVisible.SetValue(show, battle);
        states.UIMenuVisible.SetValue(show, battle);
        GameBackGround.Instance?.ShowSwimmer(show, battle);
    }
}
