/*
 * Shows either the login buttons or the progress bar, and starts a login when a button is pressed.
 * StartLogin passes through the privacy agreement and the phone permission, switches to the bar
 * and hands over to LoginMgr, which runs the rest. Progress comes back through SetProgress, and
 * ShowLoginButtons changes between the two faces of the window. Apart from that it animates the
 * logo, can put on a downloaded skin, and uploads log files after repeated taps.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The first window: ways to log in, or how far the login is.</summary>
public sealed class UILoginLayer : UIWin
{
    private const int TapsForReport = 5, maxLen = 10;
    /// <summary>
    /// The skin's id goes in first, then the name of the asset.
    /// </summary>
    private const string SkinPath = "Remote/LoginView/{0}/{1}";

    [Child("Background")] private Image _loginBg = null!;
    [Child("Animation")] private ClipPlayer _animation = null!;
    [Child("Logo")] private Image _gameNameTrans = null!;
    [Child("Buttons")] private Node _buttons = null!;
    [Child("Buttons/BtnGuest")] private Button _btnGuest = null!;
    [Child("Buttons/BtnGuest/Text")] private Language _guestText = null!;
    [Child("Buttons/Container")] private Node _container = null!;
    [Child("Buttons/Container/BtnFacebook")] private Button _btnFacebook = null!;
    [Child("Buttons/Container/BtnApple")] private Node _appleButtonGO = null!;
    [Child("Progress")] private LoginProgressBar _loginProgressBar = null!;
    [Child("Version")] private Text _versionTxt = null!;
    [Child("Report")] private Button _reportBtn = null!;
    [Child("ReportView")] private Node _reportView = null!;
    [Child("ReportView/Panel/Content/Text")] private Text _reportViewTxt = null!;
    [Child("ReportView/Panel/Content/Close")] private Button _reportCloseBtn = null!;
    private Tween? _tween;
    private Routine? _showButtons;
    private int reportClickCount;
    /// <summary>
    /// Blocks further taps and keeps the loading overlay up until OnUploaded clears it.
    /// </summary>
    private bool isUploading;

    /// <summary>The share that the bar shows now, 0 to 1.</summary>
    public float CurProgress => _loginProgressBar.CurProgress;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnGuest.OnClick += OnBtnGuestClick;
        // A stored guest token means there is a game to go on with, so the button says so.
        if (GameConfig.GuestToken.Length > 0)
            _guestText.key = "Login.Button.Continue";
        _btnFacebook.OnClick += OnBtnFacebookClick;
        _reportBtn.OnClick += OnReportLogHandle;
        _reportCloseBtn.OnClick += OnReportViewCloseClickHandle;
        RefreshView();
    }

    /// <summary>
    /// Puts the window back to its starting face: buttons shown, bar and report hidden. The Apple
    /// button stays off.
    /// </summary>
    public void RefreshView()
    {
        Debug.Log("[UILoginLayer] RefreshView");
        _reportView.SetActive(false);
        _buttons.SetActive(true);
        _container.SetActive(true);
        _appleButtonGO.SetActive(false);
        _gameNameTrans.SetNativeSize();
        ShowLoading(false);
        _versionTxt.Content = StringUtils.FormatLanguage("Settings.SettingAbout.Version", GameConfig.FullVersion);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The logo starts from nothing, so that the first tween makes it grow.
        _gameNameTrans.Node.Scale = 0;
        PlayLogoAnimation();
    }

    protected override void OnClose()
    {
        // The breathing loop has no end of its own and has to be stopped with the window.
        _tween?.Kill();
        base.OnClose();
    }

    private void PlayLogoAnimation()
    {
        var logo = _gameNameTrans.Node;
        _tween?.Kill();
        // Keeps the height in proportion: a canvas 960 high gives 960 * 0.5 * 660 / 960 = 330, one
        // of 1920 gives 660.
        logo.AnchoredPosition = (0, Global.CanvasSize.Y * 0.5f * 660 / 960);
        // Ends slightly narrow and tall, which is the pose from which Breathe sets out, so the
        // change between them shows no jump.
        _tween = logo.ScaleTo((0.95f, 1.05f), seconds: 0.6f, Ease.OutBack).OnEnd(Breathe);
    }

    private void Breathe()
    {
        var logo = _gameNameTrans.Node;
        // Two seconds out and two back to the starting pose, so the loop closes without a jerk.
        _tween = Tween.Sequence(
            logo.ScaleTo((1.05f, 0.95f), seconds: 2, Ease.InOutSine),
            logo.ScaleTo((0.95f, 1.05f), seconds: 2, Ease.InOutSine)).Loop();
    }

    /// <summary>Takes a downloaded background and scene in place of the built-in ones.</summary>
    public IEnumerator SetupSkin()
    {
        Debug.Log("[UILoginLayer] setupskin");
        var skins = GameGeneralMiniLogicMgr.Instance;
        if (!skins.isSkinDownloadSucc)
        {
            Debug.Log(StringUtils.Format("[UILoginLayer] setupskin isSkinDownloadSucc: {0}", skins.isSkinDownloadSucc));
            yield break;
        }
        // Nobody sees one scene turn into another, or presses a button that goes again.
        var scene = Node.GetOrAdd<Group>();
        // Hidden only after the check above, so leaving early can't leave the window invisible.
        // The finally block brings it back when the steps end, and also when the routine is
        // disposed halfway.
        scene.Alpha = 0;
        try
        {
            yield return WearSkin(skins.LoginSkinId);
        }
        finally
        {
            scene.Alpha = 1;
        }
    }

    private IEnumerator WearSkin(string id)
    {
        yield return GlobalAssets.LoadAsset<Sprite>(StringUtils.Format(SkinPath, id, "login_bg"), ShowBackground);
        // If this asset or the next can't be had, the one in use stays. Initialize comes after
        // both, so that it sees the new sheet and data together.
        yield return GlobalAssets.LoadAsset<SpriteAtlas>(StringUtils.Format(SkinPath, id, "login_scene_animat_Material"), sheet => _animation.Sheet = sheet ?? _animation.Sheet);
        yield return GlobalAssets.LoadAsset<ClipData>(StringUtils.Format(SkinPath, id, "login_scene_animat_SkeletonData"), data => _animation.Data = data ?? _animation.Data);
        _animation.Initialize();
        PlaceSkin(id);
    }

    private void ShowBackground(Sprite? sprite)
    {
        // The load takes time: the window may be gone by now, and a missing picture must not wipe
        // out the built-in one.
        if (sprite == null || !_loginBg.IsAlive())
            return;
        // Whatever sat on the old background goes with it, and white shows the new picture without
        // a tint.
        _loginBg.Node.DestroyChildren();
        (_loginBg.Sprite, _loginBg.Color) = (sprite, Color.White);
    }

    /// <summary>Two of the skins were drawn for another size.</summary>
    private void PlaceSkin(string id)
    {
        float s = Utils.GetWinScale();
        // The offsets apply to these two ids alone; other skins keep their place and scale. At a
        // window scale of 1, skin 3 gets 0.9 by 0.98.
        if (id == "3")
            (_animation.Node.AnchoredPosition, _animation.Node.Scale) = ((38, 2), (0.9f * s, 0.98f * s));
        else if (id == "6")
            (_animation.Node.AnchoredPosition, _animation.Node.Scale) = ((25, 1), (0.9f * s, s));
    }

    public void SetProgress(float progress) => _loginProgressBar.SetProgress(progress);

    public void ShowLoading(bool isShow) => _loginProgressBar.Node.SetActive(isShow);

    /// <summary>Buttons wait until the bar is full. The latest wish holds.</summary>
    public void ShowLoginButtons(bool isShow)
    {
        // Without this, an earlier wish to show the buttons, still waiting for the bar, could come
        // through after a later wish to hide them.
        _showButtons?.Stop();
        _showButtons = StartRoutine(SwitchTo(isShow));
    }

    private IEnumerator SwitchTo(bool isShow)
    {
        // Only showing waits; hiding the buttons takes no such pause.
        if (isShow)
            yield return Wait.While(() => _loginProgressBar.IsMoving);
        _buttons.SetActive(isShow);
        ShowLoading(!isShow);
        // A failed login ends every motion, this one too.
        if (isShow && _tween is not { IsPlaying: true })
            PlayLogoAnimation();
    }

    /// <summary>One press is enough. The game asks about an account later, when there is something to keep.</summary>
    private void OnBtnGuestClick() => StartRoutine(StartLogin(LoginType.Guest));

    /// <summary>An account has an island of its own: a guest hears first how to take his along.</summary>
    private void OnBtnFacebookClick()
    {
        // Only a stored guest token brings up the question, and then SignIn runs only through the
        // dialog.
        if (GameConfig.GuestToken.Length > 0)
            UICommonDialog.AskToLeaveIsland("Login.OtherIsland.SignIn", SignIn);
        else
            SignIn();
    }

    private void SignIn() => StartRoutine(StartLogin(LoginType.Facebook));

    /// <summary>
    /// The order matters: until agreement and permission are dealt with, the buttons stay, so a
    /// player who declines can simply press again.
    /// </summary>
    public IEnumerator StartLogin(int loginType)
    {
        Debug.Log("StartLogin logintype:" + loginType);
        if (!PrivacyPolicyPanel.HasAgreed)
        {
            bool isClosed = false;
            yield return UIManager.Instance.OpenWin(WinID.PrivacyPolicyPanel, _ => isClosed = true);
            yield return Wait.Until(() => isClosed);
            // Closing the panel is not the same as agreeing, so the answer is read again.
            if (!PrivacyPolicyPanel.HasAgreed)
                yield break;
        }
        NativeInterface.GetPhoneStatePermission(loginType, true);
        Debug.Log("StartLogin GetPhoneStatePermission");
        // Waits for the request to be finished. What the player answered is not looked at here.
        yield return Wait.Until(static () => NativeInterface.GetPhoneStatePermissionComplete);
        Debug.Log("StartLogin after GetPhoneStatePermission");
        ShowLoginButtons(false);
        SetProgress(0);
        // The login goes on when this window closes.
        yield return LoginMgr.Instance.StartRoutine(LoginMgr.Instance.Login(loginType, true));
    }

    /// <summary>Some taps on the version send today's log.</summary>
    private void OnReportLogHandle()
    {
        if (isUploading)
        {
            Debug.Log("[UILoginLayer] isUploading");
            return;
        }
        // The first five taps only count up; the sixth starts the upload.
        if (reportClickCount < TapsForReport)
        {
            reportClickCount++;
            return;
        }
        isUploading = true;
        UILoading.ShowLoading(this, () => !isUploading);
        // At most the last ten files of today's list, joined by commas into one string.
        string files = string.Join(',', LoggerManager.Instance.GetTodayLogFileList().TakeLast(maxLen));
        Debug.Log("[UILoginLayer] files:" + files);
        LoggerManager.Instance.ReportLogFileByNames(files, OnUploaded);
    }

    /// <summary>
    /// Gets the file ids separated by commas. The counters are reset before the window is checked,
    /// so that the overlay's condition is met in any case.
    /// </summary>
    private void OnUploaded(string fileIds)
    {
        (reportClickCount, isUploading) = (0, false);
        if (!this.IsAlive())
            return;
        // An empty id or "0" counts as not uploaded. "0,0," is a failure as a whole, while "12,0,"
        // still opens the report, with "12,0" in its text.
        if (fileIds.Split(',').All(static id => id is "" or "0"))
        {
            TopTip.Show(Language.GetText("Common.BadNetwork.Tips1"));
            return;
        }
        _reportView.SetActive(true);
        _reportViewTxt.Content = Language.GetText("LoginView.UploadLog.Tips.Title") + "\n\n" + StringUtils.FormatLanguage("LoginView.UploadLog.Tips.Content", fileIds.TrimEnd(','));
    }

    /// <summary>
    /// Closing the report also starts the tap count from zero.
    /// </summary>
    private void OnReportViewCloseClickHandle()
    {
        _reportView.SetActive(false);
        (reportClickCount, isUploading) = (0, false);
    }
}
