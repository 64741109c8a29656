/*
 * Registers the card-flip game with Features: its manager, four windows, its event with the detail
 * panel, and a jump that runs BetCardMgr.Open.
 */
namespace Snoutkin.Client;

public sealed class BetCardFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<BetCardMgr>(48);
        on.Windows("BetCard", WinID.UIBetCardGamePanel, WinID.UIBetCardDetailPanel, WinID.UIBetCardReadyGoPanel, WinID.UIBetCardJokerPopup);
        on.Event(ActivityName.BetCard, ActivityData.Create<ActDataBetCard>, entrance: "BetCard", windows: [WinID.UIBetCardDetailPanel]);
        on.Jump(JumpType.BetCard, static () => JumpInfoHelper.Follow(BetCardMgr.Instance.Open(true, null)));
    }
}
