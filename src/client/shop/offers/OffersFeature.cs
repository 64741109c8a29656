/*
 * Hooks the pack offers and the SVIP membership into the client through the registry passed to
 * Register. Most blocks name a manager, the windows it needs, a jump and an activity entry; a jump
 * is either a plain window id or a routine. The private methods are the jump routines that do not
 * fit on one line, and they run only when a jump is followed, not during registration.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class OffersFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PackageBonusMgr>(17);
        on.Event(ActivityName.GiftEntrance, entrance: "GiftPackage", isListed: false);

        on.Manager<MultiPayMgr>(52);
        on.Windows("GiftPackage/MultiPay", WinID.MultiPayPopup);
        on.Jump(JumpType.MultiPay, WinID.MultiPayPopup);
        on.Event(ActivityName.MultiPay, ActivityData.Create<MultiPayEntranceData>, offerAt: ActivityPosition.TopLeft, windows: [WinID.MultiPayPopup]);

        on.Manager<DailyPackageMgr>(53);
        on.Windows("GiftPackage/DailyPackage", WinID.DailyPackagePopup);
        // Inside the lambda, Instance is read when the player jumps, not while the features are
        // being registered.
        on.Jump(JumpType.DailyPackage, static () => DailyPackageMgr.Instance.Enter());
        on.Event(ActivityName.DailyPackage, ActivityData.Create<DailyPackageEntranceData>, offerAt: ActivityPosition.TopRight, windows: [WinID.DailyPackagePopup]);

        on.Manager<MultiStagePackMgr>(66);
        on.Windows("MultiStagePack/multi", WinID.UIMultiStagePack);
        on.Jump(JumpType.MultiStagePack, static () => JumpInfoHelper.Follow(MultiStagePackMgr.Instance.Enter()));
        on.Event(ActivityName.MultiStagePack, ActivityData.Create<MultiStagePackage>, windows: [WinID.UIMultiStagePack]);

        on.Manager<QuickGiftBoxMgr>(67);
        on.Windows("QuickGiftBox", WinID.QuickGiftBoxPanel);
        on.Jump(JumpType.QuickGiftBox, JumpToQuickGiftBox);
        on.Event(ActivityName.QuickGiftBox, ActivityData.Create<QuickGiftBoxEntranceData>, windows: [WinID.QuickGiftBoxPanel]);

        on.Manager<SixStagePackMgr>(80);
        on.Windows("SixStagePack", WinID.UISixStagePack);
        on.Jump(JumpType.SixStagePack, JumpToSixStagePack);
        on.Event(ActivityName.SixStagePack, ActivityData.Create<SixStagePackEntranceData>, windows: [WinID.UISixStagePack]);

        on.Manager<SVIPMgr>(84);
        on.Windows("SVIP", WinID.SVIPDetailPopup, WinID.SVIPLotteryPopup, WinID.SVIPRenewPopup);
        on.Jump(JumpType.SVIP, JumpToSVIP);
        on.Event(ActivityName.SVIP, ActivityData.Create<SVIPEntranceData>, entrance: "SVIP");
    }

    /// <summary>
    /// No QuickGiftBoxPanelParams are handed over, so declining the pack on this path has no
    /// callback to run.
    /// </summary>
    private static IEnumerator JumpToQuickGiftBox(object? extraInfo) => JumpInfoHelper.Open(WinID.QuickGiftBoxPanel);

    /// <summary>
    /// The window opens only after the manager reports success. The answer comes in a plain
    /// callback that cannot yield, so the opening is started as a routine of its own.
    /// </summary>
    private static IEnumerator JumpToSixStagePack() => SixStagePackMgr.Instance.RequestInfo(static isOk =>
    {
        if (isOk)
            CoroutineProxy.Start(JumpInfoHelper.Open(WinID.UISixStagePack));
    }, 0);

    private static IEnumerator JumpToSVIP() => JumpInfoHelper.Open(WinID.SVIPDetailPopup);
}
