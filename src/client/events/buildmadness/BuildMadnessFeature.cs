using Snoutkin.Protocol;

namespace Snoutkin.Client;

public sealed class BuildMadnessFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<BuildMadnessMgr>(83);
        on.Windows("BuildMadness", WinID.BuildMadnessPopup);
        on.Jump(JumpType.BuildMadness, JumpInfoHelper.JumpToBuildMadness);
        on.Push(SocketMessageType.BuildingScoreMsg, PushEventMgr.OnBuildScoreMsgHandle);
        on.Event(ActivityName.BuildMadness, ActivityData.Create<BuildMadnessEntranceData>, entrance: "BuildMadness");
    }
}
