/*
 * Registers the card recovery event with the client: its manager, its three windows, and the event
 * itself with its main panel.
 */
namespace Snoutkin.Client;

public sealed class CardRecoveryFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<CardRecoveryMgr>(82);
        on.Windows("GuardCard/CardRecovery", WinID.UICardRecoveryMainPanel, WinID.UICardRecoveryHelp, WinID.UICardRecoveryExchangePanel);
        on.Event(ActivityName.CardRecovery, JumpEntranceData.To(JumpType.Guard), windows: [WinID.UICardRecoveryMainPanel]);
    }
}
