/*
 * Offers guests on their island an entrance to account linking: a click runs the Facebook guide
 * window, and a result that is still a guest type opens the confirm popup.
 */
namespace Snoutkin.Client;

/// <summary>The main screen's offer to guests: link an account.</summary>
public sealed class BindingFBEntranceData : ActivityData
{
    private const string ReportSource = "7";

    protected override void SetOwnValues() => Weight = -999;

    public override bool IsShowNotice() => false;

    /// <summary>
    /// The pattern covers both guest types before &amp;&amp; applies, so either one also needs
    /// IsOnIsland().
    /// </summary>
    public override bool IsShowAble() => Global.loginType is LoginType.Guest or LoginType.UnionGuest && IsOnIsland();

    public override void HandleEntranceClick() => CoroutineProxy.Start(UIGuideFacebookLogin.Show(
        new UIGuideFacebookLogin.OpenParam(LoginType.Guest, true, ReportSource, "2", "1"), static result =>
        {
            if (result is LoginType.Guest or LoginType.UnionGuest)
                UIManager.Open(WinID.BindingFBConfirmPopup);
        }));
}
