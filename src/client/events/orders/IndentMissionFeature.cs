/*
 * Registers the order board: its manager, windows, event and the jump that leads to it, together
 * with the fruits that orders ask for.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class IndentMissionFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<IndentMissionMgr>(58);
        on.Window(WinID.UIIndentMission, "IndentMission/UI_IndentMission");
        on.Window(WinID.UIIndentMissionReward, "IndentMission/UI_IndentMissionReward");
        on.Windows("IndentMission", WinID.IndentMissionEffect);
        // A method of its own, because this jump goes through WhileRunning with the event's name
        // instead of opening the window directly.
        on.Jump(JumpType.IndentMission, JumpToIndentMission);
        on.Event(ActivityName.IndentMission, ActivityData.Create<IndentMissionActData>,
            center: new(JumpType.IndentMission, HelpContentKey: "IndentMission.HelpContent"), windows: [WinID.UIIndentMission]);
        // The four fruits share one event, so a listener hears of a change in whichever fruit it
        // was.
        foreach (string fruit in (ReadOnlySpan<string>)[PropertyNames.IndentProp1, PropertyNames.IndentProp2, PropertyNames.IndentProp3, PropertyNames.IndentProp4])
            on.Property(fruit, EventNames.IndentMissionNumChange);
    }

    private static IEnumerator JumpToIndentMission() => JumpInfoHelper.WhileRunning(ActivityName.IndentMission, static () => JumpInfoHelper.Open(WinID.UIIndentMission));
}
