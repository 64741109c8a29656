/*
 * Registers the pack collection's window, its jump, and an event whose entrance leads through that
 * jump.
 */
namespace Snoutkin.Client;

public sealed class PackCollectFeature : IFeature
{
    public void Register(Features on)
    {
        on.Windows("PackCollect", WinID.UIPackCollect);
        on.Jump(JumpType.PackCollect, JumpInfoHelper.JumpToPackCollect);
        on.Event(ActivityName.PackCollect, JumpEntranceData.To(JumpType.PackCollect), entrance: "PackCollect");
    }
}
