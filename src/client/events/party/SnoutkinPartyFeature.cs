using Snoutkin.Protocol;

namespace Snoutkin.Client;

public sealed class SnoutkinPartyFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<SnoutkinPartyMgr>(88);
        on.Windows("SnoutkinParty", WinID.SnoutkinPartyLotteryPanel, WinID.SnoutkinPartyQuickBuyPanel, WinID.SnoutkinPartyPackagePopup,
            WinID.SnoutkinPartySharePanel);
        on.Jump(JumpType.SnoutkinParty, JumpInfoHelper.JumpToSnoutkinParty);
        on.Push(SocketMessageType.SnoutkinPartyRewardMsg, PushEventMgr.OnSnoutkinPartyFinalRewardMsgHandle);
        on.Event(ActivityName.SnoutkinParty, ActivityData.Create<SnoutkinPartyEntranceData>, center: new(JumpType.SnoutkinParty));
        on.Event(ActivityName.SnoutkinPartyPackage);
        on.Property(PropertyNames.SnoutkinPartyCoin, EventNames.SnoutkinPartyCoinChanged);
    }
}
