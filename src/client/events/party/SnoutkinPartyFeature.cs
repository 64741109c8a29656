/*
 * Registers the party's manager, windows, jump, push message, events and coin property. The jump
 * asks for the party's info first, and opens the lottery window only if there is data and the
 * activity has time left.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class SnoutkinPartyFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<SnoutkinPartyMgr>(88);
        on.Windows("SnoutkinParty", WinID.SnoutkinPartyLotteryPanel, WinID.SnoutkinPartyQuickBuyPanel, WinID.SnoutkinPartyPackagePopup,
            WinID.SnoutkinPartySharePanel);
        on.Jump(JumpType.SnoutkinParty, JumpToSnoutkinParty);
        on.Push(SocketMessageType.SnoutkinPartyRewardMsg, PushEventMgr.OnSnoutkinPartyFinalRewardMsgHandle);
        on.Event(ActivityName.SnoutkinParty, ActivityData.Create<SnoutkinPartyEntranceData>, center: new(JumpType.SnoutkinParty),
            windows: [WinID.SnoutkinPartyLotteryPanel]);
        // The package is an event of its own, with the popup as its window.
        on.Event(ActivityName.SnoutkinPartyPackage, windows: [WinID.SnoutkinPartyPackagePopup]);
        on.Property(PropertyNames.SnoutkinPartyCoin, EventNames.SnoutkinPartyCoinChanged);
    }

    private static IEnumerator JumpToSnoutkinParty()
    {
        // The check below must wait for this request, so that it judges the state after the
        // answer.
        yield return SnoutkinPartyMgr.Instance.GetActivityInfo(null);
        // Why there is nothing to see has been told.
        if (SnoutkinPartyMgr.Instance.snoutkinPartyData != null && SnoutkinPartyMgr.Activity is { LeftSecond: > 0 })
            yield return JumpInfoHelper.Open(WinID.SnoutkinPartyLotteryPanel);
    }
}
