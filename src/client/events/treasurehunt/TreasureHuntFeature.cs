/*
 * Registers the treasure hunt with the client: its manager, its three windows, the entrance data
 * for its activity, and the guide for the first play.
 */
namespace Snoutkin.Client;

public sealed class TreasureHuntFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<TreasureHuntMgr>(68);
        on.Windows("TreasureHunt", WinID.UITreasureHuntMainView, WinID.UITreasureHuntRoadmapView, WinID.TreasureHuntStorePopup);
        on.Event(ActivityName.TreasureHunt, ActivityData.Create<TreasureHuntEntranceData>, windows: [WinID.UITreasureHuntMainView]);
        on.Guide(GuideID.TreasureHunt, static () => new TreasureHuntGuide());
    }
}
