/*
 * Announces the treasure draw to the client: its manager, windows, event, currency and jump. The
 * entrance in TreasureDrawActData uses that jump, which leads to TreasureDrawMgr.OpenWin.
 */
namespace Snoutkin.Client;

public sealed class TreasureDrawFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<TreasureDrawMgr>(91);
        on.Windows("TreasureDraw/Main", WinID.UITreasureDraw, WinID.UITreasureDrawEntryOption, WinID.UITreasureDrawIntroduce);
        on.Windows("TreasureDraw/QuickBuy", WinID.UITreasureDrawQuickBuy);
        on.Event(ActivityName.TreasureDraw, ActivityData.Create<TreasureDrawActData>, entrance: "TreasureDraw",
            collects: [PropertyNames.TreasureDrawCurrency, PropertyNames.TreasureDrawTrophy, PropertyNames.TreasureDrawLamp], windows: [WinID.UITreasureDraw]);
        on.Property(PropertyNames.TreasureDrawCurrency, EventNames.TreasureDrawCurrencyCountChanged);
        // OpenWin loads the board first if needed, so the jump needs no preparation.
        on.Jump(JumpType.TreasureDraw, static _ => TreasureDrawMgr.Instance.OpenWin());
    }
}
