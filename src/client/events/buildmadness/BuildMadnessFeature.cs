/*
 * Registers the building event with Features: manager, popup, jump, push message and entry in the
 * events' list. The jump loads what the popup needs before opening it.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class BuildMadnessFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<BuildMadnessMgr>(83);
        on.Windows("BuildMadness", WinID.BuildMadnessPopup);
        on.Jump(JumpType.BuildMadness, JumpToBuildMadness);
        on.Push(SocketMessageType.BuildingScoreMsg, PushEventMgr.OnBuildScoreMsgHandle);
        on.Event(ActivityName.BuildMadness, ActivityData.Create<BuildMadnessEntranceData>, entrance: "BuildMadness", windows: [WinID.BuildMadnessPopup]);
    }

    private static IEnumerator JumpToBuildMadness(object? obj)
    {
        var madness = BuildMadnessMgr.Instance;
        yield return madness.GetConfig();
        // The popup closes itself without player data or a ladder, so both are fetched first; data
        // already held is not asked for again.
        if (madness.buildMadnessData == null)
            yield return madness.RequestBuildMadnessInfo(null);
        var param = obj as JumpHelperParams;
        yield return JumpInfoHelper.Open(WinID.BuildMadnessPopup, param?.data, param?.callback);
    }
}
