namespace Snoutkin.Client;

public sealed class PackCollectFeature : IFeature
{
    public void Register(Features on)
    {
        on.Windows("PackCollect", WinID.UIPackCollect);
        on.Jump(JumpType.PackCollect, JumpInfoHelper.JumpToPackCollect);
        on.Event(ActivityName.PackCollect, ActivityData.Create<PackCollectActData>, entrance: "PackCollect");
    }
}
