/*
 * Owns the login window and the status that decides what it shows. ShowLoginLayer opens it at the
 * start and sets off the remote checks; ChangeToLoginScene opens it again after a logout and may
 * go straight into Login. The other steps report through ChangeLoginStatus and SetProgress, which
 * do nothing to a window that is gone, so routines may outlast it.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// None and ReadyToLogin show the login buttons; the other values hide them.
/// </summary>
public enum LoginStatus { None = 0, CheckUpgrade = 1, PlatformAuth = 2, ReadyToLogin = 3, Login = 4, LoadResource = 5, InitializeGame = 6 }

/// <summary>Leads from the login window into the game. It lives through logouts.</summary>
public sealed partial class LoginMgr : Component
{
    private static LoginMgr? s_instance;

    private LoginStatus _status;
    private UILoginLayer? _loginLayer;

    /// <summary>
    /// Gives null once the component is destroyed, even though the field still refers to it.
    /// </summary>
    public static LoginMgr Instance => s_instance.IsAlive() ? s_instance : null!;

    public LoginStatus LoginStatus => _status;

    protected override void Awake()
    {
        // A second manager takes the place of the first, so that two never answer for the same
        // login.
        Instance?.Remove();
        s_instance = this;
        Stage.MinimisedChanged += OnMinimisedChanged;
    }

    /// <summary>
    /// The handler is static, so the subscriptions of two managers are equal. Each removal takes
    /// away one of them, which keeps the newer manager's in place even if the older one is
    /// destroyed later.
    /// </summary>
    protected override void OnDestroy() => Stage.MinimisedChanged -= OnMinimisedChanged;

    private static void OnMinimisedChanged(bool minimised) => GameManager.Instance.gameSocket.OnApplicationFocus(!minimised);

    /// <summary>The opening. The remote checks go on behind it.</summary>
    public IEnumerator ShowLoginLayer()
    {
        GameTrackerMgr.Instance.ExtractAdjustDeviceIDs();
        yield return OpenLoginLayer();
        if (_loginLayer.IsAlive())
            yield return _loginLayer.SetupSkin();
        GameTrackerMgr.Instance.TrackNewUserConversion("2_LoginScene");
        StartRoutine(CheckRemote());
        AudioPlayer.Instance.PlayMusic(AudioNames.GameBackground);
    }

    private IEnumerator OpenLoginLayer()
    {
        yield return UIManager.Instance.OpenWin(WinID.UILoginLayer);
        _loginLayer = UIManager.Instance.GetWinInstance(WinID.UILoginLayer) as UILoginLayer;
    }

    /// <summary>After a logout: the window once more, and at once into the next login if one was named.</summary>
    public IEnumerator ChangeToLoginScene()
    {
        yield return OpenLoginLayer();
        // Comes after the window is opened, because ClearRoot knows by _loginLayer which window to
        // spare.
        ClearRoot();
        // The session may have ended in a place with music of its own.
        AudioPlayer.Instance.PlayMusic(AudioNames.GameBackground);
        if (Global.autoLoginType == LoginType.None)
        {
            ChangeLoginStatus(LoginStatus.ReadyToLogin);
            yield break;
        }
        ChangeLoginStatus(LoginStatus.Login);
        yield return Login(Global.autoLoginType, true);
    }

    /// <summary>Takes everything but the login window from the screen.</summary>
    public void ClearRoot()
    {
        var canvas = Global.Canvas;
        foreach (var layer in (Canvas[])[canvas.Scene, canvas.Popup, canvas.Info, canvas.Top])
            layer.Node.DestroyChildren();
        // The list is copied before the loop, since destroying a window may change the children
        // being walked through.
        foreach (var window in canvas.Content.Node.Children.Where(n => n != _loginLayer?.Node).ToList())
            window.Destroy();
    }

    public void ChangeLoginStatus(LoginStatus status)
    {
        // A repeated status leaves the window as it is, so the buttons change with a new status
        // and not with each call.
        if (_status == status)
            return;
        _status = status;
        if (!_loginLayer.IsAlive())
            return;
        if (status == LoginStatus.ReadyToLogin)
            _loginLayer.SetProgress(1);
        _loginLayer.ShowLoginButtons(status is LoginStatus.None or LoginStatus.ReadyToLogin);
    }

    private void SetProgress(float progress)
    {
        if (_loginLayer.IsAlive())
            _loginLayer.SetProgress(progress);
    }

    public void DestroyLoginUi()
    {
        UIManager.Instance.CloseWin(WinID.UILoginLayer);
        // From here on SetProgress and ChangeLoginStatus find no window and leave the screen
        // alone.
        _loginLayer = null;
        Debug.LogWarning("DestroyLoginUi");
    }
}
