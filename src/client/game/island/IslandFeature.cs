/*
 * Registers the island's managers and windows, and makes the builders' sale known both as an event
 * and as a jump. A click on the sale's entrance asks for that jump, which opens the same popup
 * that the event lists.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class IslandFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<IslandMgr>(15);
        on.Manager<OpenNewIslandMgr>(35);
        on.Window(WinID.UIIslandBuildPanel, "IslandBuild/UI_IslandBuildPanel");
        on.Windows("IslandBuild", WinID.MiniShieldUseConfirm);
        on.Windows("OpenNextIsland", WinID.OpenNextIslandPanel);
        on.Windows("Map", WinID.MapView);
        on.Windows("IslandDiscount", WinID.IslandDiscountPopup);
        on.Jump(JumpType.IslandDiscount, JumpToIslandDiscount);
        on.Event(ActivityName.IslandDiscount, ActivityData.Create<IslandDiscountEntranceData>, beginsByTable: true, windows: [WinID.IslandDiscountPopup]);
    }

    private static IEnumerator JumpToIslandDiscount() => JumpInfoHelper.Open(WinID.IslandDiscountPopup);
}
