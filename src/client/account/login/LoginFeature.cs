/*
 * Makes login known to the client: its manager, its windows with their folders, and the BindingFB
 * event, whose data BindingFBEntranceData supplies and whose entrance has the same name.
 */
namespace Snoutkin.Client;

public sealed class LoginFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<AccountOfferMgr>();
        on.Window(WinID.UILoginLayer, "Login/UI_LoginLayer");
        on.Window(WinID.UIGuideFbLogin, "Login/UI_GuideFbLogin");
        on.Windows("Login", WinID.BindingFBConfirmPopup);
        on.Windows("Common", WinID.RealNameCheckDialog);
        on.Windows("PrivacyPolicy", WinID.PrivacyPolicyPanel);
        on.Event(ActivityName.BindingFB, ActivityData.Create<BindingFBEntranceData>, entrance: "BindingFB");
    }
}
