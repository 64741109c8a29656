/*
 * Holds the player at an identity check until the server accepts a name and number. CheckUserID
 * first looks for a mark on the device, then DoCheck asks the server whether the check is still
 * due, opens the dialog if so and waits. The dialog and the waiting coroutine share only the
 * static hasChecked: Show clears it, and an accepted answer in Check sets it.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// Asks for the player's real name and identity number, which the server checks. Both go there and nowhere else: they are
/// neither stored nor logged.
/// </summary>
public sealed class RealNameCheckDialog : UIWin
{
    private const string Texts = "RealNameCheck.";
    private const int ShortestName = 2, LongestName = 15, ToastSeconds = 2;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Name")] private InputField _name = null!;
    [Child("Panel/Content/ID")] private InputField _ID = null!;

    private static bool hasChecked;

    /// <summary>
    /// One mark for each player on the device: Uid 42 gives "realname42". The Uid must be known
    /// before this is read.
    /// </summary>
    private static string CheckedKey => "realname" + Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);

    /// <summary>Ends when the player has passed the check, or when the server does not answer.</summary>
    public static IEnumerator CheckUserID()
    {
        if (DevicePrefs.GetInt(CheckedKey, -1) == 1)
        {
            hasChecked = true;
            Debug.Log("[RealName] user has checked!");
            yield break;
        }
        yield return DoCheck();
    }

    public static IEnumerator DoCheck()
    {
        GameQueryIDCardAuthRsp? reply = null;
        yield return GameSocket.Ask<GameQueryIDCardAuthRsp>(CMD.GameQueryIdcardAuthReq, new GameQueryIDCardAuthReq(), answer => reply = answer, isTold: false);
        // Goes on only for an answer that says the check is missing. No answer (null) and
        // HasChecked true both end here.
        if (reply is not { HasChecked: false })
            yield break;
        Show();
        yield return Wait.Until(static () => hasChecked);
    }

    public static void Show()
    {
        // Cleared before the dialog opens, or a true left by an earlier check would end the wait
        // in DoCheck at once.
        hasChecked = false;
        UIManager.Open(WinID.RealNameCheckDialog);
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        // Closing means quitting, so the button is no way around the check.
        _closeBtn.OnClick += Utils.QuitGame;
        _confirmBtn.OnClick += OnConfirm;
    }

    /// <summary>Nobody gets past the dialog with the back key.</summary>
    public override void HandlerForBackButton() { }

    private void OnConfirm()
    {
        string name = _name.Content.Trim(), id = _ID.Content.Trim();
        // Counted after trimming: 2 to 15 characters pass, 1 or 16 bring the warning and nothing
        // is sent.
        if (name.Length is < ShortestName or > LongestName)
            Tell("warn1");
        else if (id.Length == 0)
            Tell("placeholder2");
        else
            GameStateUtils.DisableInputUntil(Check(name, id));
    }

    private static IEnumerator Check(string name, string id) => GameSocket.Ask<GameCheckIDCardAuthRsp>(CMD.GameCheckIdcardAuthReq,
        new GameCheckIDCardAuthReq { Name = name, ID = id }, static reply =>
        {
            // The dialog stays open after a failure, so the player can confirm again.
            if (reply == null)
            {
                Tell("fail");
                return;
            }
            // Releases the coroutine that waits in DoCheck.
            hasChecked = true;
            Tell("success");
            DevicePrefs.SetInt(CheckedKey, 1);
            DevicePrefs.Save();
            UIManager.Instance.CloseWin(WinID.RealNameCheckDialog);
        }, isTold: false);

    private static void Tell(string text) => TopTip.Show(Language.GetText(Texts + text), ToastSeconds);
}
