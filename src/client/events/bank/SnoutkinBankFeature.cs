/*
 * Enters the bank into the client's features: its manager, its popup window, and the event with
 * its main-screen entrance.
 */
namespace Snoutkin.Client;

public sealed class SnoutkinBankFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<SnoutkinBankMgr>(73);
        on.Windows("SnoutkinBank", WinID.SnoutkinBankPopup);
        on.Event(ActivityName.SnoutkinBank, ActivityData.Create<SnoutkinBankEntranceData>, entrance: "SnoutkinBank", beginsByTable: true,
            windows: [WinID.SnoutkinBankPopup]);
    }
}
