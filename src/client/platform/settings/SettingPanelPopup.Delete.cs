using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// The end of an account.
public sealed partial class SettingPanelPopup
{
    private static bool OnDelAccountBtnCheck() =>
        int.TryParse(GameGeneralMiniLogicMgr.Instance.GetClientGeneralConfigByKey("androidDeleteAccount"),
            NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) && value == 1;

    private void AskToDelete()
    {
        var question = new UICommonDialogParam(Language.GetText("DelAccount.Content"), Language.GetText("DelAccount.Title"),
            // Not a routine of this window: an account that is gone must be left, whether the window is still open or not.
            () => CoroutineProxy.Start(HandleDeleteAccount()))
        {
            ConfirmButtonTextStr = Language.GetText("DelAccount.Btn.Text"), IsFinal = true,
        };
        UIManager.Open(WinID.UICommonDialog, question);
    }

    /// <summary>A lost answer tells nothing: a second question finds out, as an account that is gone must be left.</summary>
    private IEnumerator HandleDeleteAccount(bool isSecond = false) => GameSocket.Ask<GameIOSAccountDelRsp>(CMD.GameDeleteIosAccountReq,
        new GameIOSAccountDelReq { AccessToken = DevicePrefs.GetString(PrefsKeys.LoginToken) }, (code, _) =>
        {
            if (code == 0)
                Leave();
            else
                TellFailure();
        }, lost: () =>
        {
            if (isSecond)
                TellFailure();
            else
                CoroutineProxy.Start(HandleDeleteAccount(isSecond: true));
        });

    /// <summary>The login window offers a guest no island that is gone.</summary>
    private void Leave()
    {
        if (Global.IsGuest)
            DevicePrefs.DeleteKey(PrefsKeys.GuestToken);
        Logout();
    }

    private static void TellFailure() => TopTip.Show(Language.GetText("Common.BadNetwork.Tips1"), 2);
}
