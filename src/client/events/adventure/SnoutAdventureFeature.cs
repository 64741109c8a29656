/*
 * Makes the voyage known to the game: its manager, windows, jump and event entry. The jump is
 * handed to WhileRunning under the event's name; it draws the clouds, and the main panel is opened
 * from their callback rather than beside them.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class SnoutAdventureFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<SnoutAdventureMgr>(47);
        on.Windows("SnoutAdventure", WinID.UISnoutAdventureMainPanel, WinID.UISnoutAdventureBuildOrbelleView, WinID.SnoutTipsDialog);
        on.Jump(JumpType.SnoutAdventure, JumpToSnoutAdventure);
        on.Event(ActivityName.SnoutAdventure, SnoutAdventureEntranceData.From,
            center: new(JumpType.SnoutAdventure, "Assets/ActivityCenter/ActivityCenter_SnoutAdventure", true, "SnoutAdventure.Help.Content"),
            windows: [WinID.UISnoutAdventureMainPanel]);
    }

    private static IEnumerator JumpToSnoutAdventure() => JumpInfoHelper.WhileRunning(ActivityName.SnoutAdventure,
        static () => ScreenTransitionCloud.CloudShow(static () => CoroutineProxy.Start(JumpInfoHelper.Open(WinID.UISnoutAdventureMainPanel))));
}
