/*
 * Registers the managers, windows, jumps and guide of a running session. SessionManagers sorts the
 * registered managers by place before it makes them, so the numbers given here decide who comes to
 * life first. The jumps hand over to the scene controller or open the update window.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class SessionFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<GameStateMgr>(2);
        on.Manager<TaskManager>(3);
        on.Manager<GameSceneController>(7);
        on.Manager<AutoDownloadIslandMgr>(9);
        on.Manager<Loom>(64);
        on.Windows("Settings", WinID.QuitGameDialog);
        on.Windows("GameUpdate", WinID.GameUpdatePanel);
        on.Jump(JumpType.Island, JumpToIsland);
        on.Jump(JumpType.Map, JumpToMap);
        // A parameter of another type reaches the window as null.
        on.Jump(JumpType.GameUpdatePanel, static param => JumpToUpgradePanel(param as GameUpdatePanelParams));
        on.Guide(GuideID.Novice, static () => new NoviceGuide());
    }

    private static IEnumerator JumpToIsland() => GameSceneController.Instance.SwitchWheelToIsland();
    private static IEnumerator JumpToMap() => GameSceneController.Instance.EnterMapOrMiner();
    private static IEnumerator JumpToUpgradePanel(GameUpdatePanelParams? param) => JumpInfoHelper.Open(WinID.GameUpdatePanel, param);
}
