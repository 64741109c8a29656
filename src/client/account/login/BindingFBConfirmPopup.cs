/*
 * Offers a guest two ways out: stay a guest, which only closes the popup, or link an account,
 * which announces the chosen login type through BindAccount and then closes. The Facebook button
 * is shown and the Blibay one hidden.
 */
namespace Snoutkin.Client;

/// <summary>Asks a guest who has declined to link an account once more.</summary>
public sealed class BindingFBConfirmPopup : UIWin
{
    [Child("Panel/Content/BtnGuest")] private Button _guestBtn = null!;
    [Child("Panel/Content/BtnFacebook")] private Button _facebookBtn = null!;
    [Child("Panel/Content/BtnBlibay")] private Button _blibayBtn = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _guestBtn.OnClick += CloseWithoutParam;
        _facebookBtn.OnClick += () => Bind(LoginType.Facebook);
        _blibayBtn.OnClick += () => Bind(LoginType.Union);
        _facebookBtn.Node.SetActive(true);
        _blibayBtn.Node.SetActive(false);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        LoginPlatformManager.ActionReport("7", "2", "2");
    }

    /// <summary>
    /// Does not wait for the linking: that is left to the listeners of the event.
    /// </summary>
    private void Bind(int loginType)
    {
        EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(loginType, ["7", "2"]));
        CloseWithoutParam();
    }
}
