/*
 * Registers the choice of packs: its manager, its popup, and the event with its own entrance data.
 */
namespace Snoutkin.Client;

public sealed class ChooseOneFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ChooseOneMgr>(69);
        on.Windows("GiftPackage/ChooseOne", WinID.ChooseOnePopup);
        on.Event(ActivityName.ChooseOnePackage, ActivityData.Create<ChooseOneEntranceData>, windows: [WinID.ChooseOnePopup]);
    }
}
