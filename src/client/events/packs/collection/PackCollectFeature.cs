/*
 * Registers the collection of offers: its window, the jump that opens it, and the event whose data
 * is a PackCollectActData with its own entrance.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class PackCollectFeature : IFeature
{
    public void Register(Features on)
    {
        on.Windows("PackCollect", WinID.UIPackCollect);
        on.Jump(JumpType.PackCollect, JumpToPackCollect);
        on.Event(ActivityName.PackCollect, ActivityData.Create<PackCollectActData>, entrance: "PackCollect");
    }

    private static IEnumerator JumpToPackCollect() => JumpInfoHelper.Open(WinID.UIPackCollect);
}
