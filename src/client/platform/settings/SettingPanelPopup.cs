/*
 * Runs the main settings window: it shows the player, binds three switches to stored settings and
 * leads to other windows, web addresses, logout and account deletion. OnAwake adds the handlers;
 * OnOpen has InitView refresh what depends on the player and the configuration. The deletion half
 * of the class ends in the same Logout as the button.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The player's card, the switches, and all doors that lead out of the game.</summary>
public sealed partial class SettingPanelPopup : UIWin
{
    private const string Texts = "Settings.SettingPanel.";
    private const string FromHere = "18";

    [Child("Panel/Content/Uid")] private Text _uidText = null!;
    [Child("Panel/Content/Account/Bind")] private Button _btnFb = null!;
    [Child("Panel/Content/Account/Logout")] private Button _btnLogout = null!;
    [Child("Panel/Content/PlayerInfo")] private PlayerInfoNode _playerInfo = null!;
    [Child("Panel/Content/Switches/Music/Switch")] private SettingPanelSwitchItem _itemMusic = null!;
    [Child("Panel/Content/Switches/Sound/Switch")] private SettingPanelSwitchItem _itemAudio = null!;
    [Child("Panel/Content/Switches/Vibration/Switch")] private SettingPanelSwitchItem _itemVibration = null!;
    [Child("Panel/Content/Doors/Rate")] private Button _btnThumb = null!;
    [Child("Panel/Content/Doors/Help")] private Button _btnFeedback = null!;
    [Child("Panel/Content/Doors/Help/Text")] private Text _feedBackText = null!;
    [Child("Panel/Content/Doors/Help/RedMark")] private Node _redDotGo = null!;
    [Child("Panel/Content/Doors/GiftCode")] private Button _btnExchange = null!;
    [Child("Panel/Content/Doors/About")] private Button _btnAbout = null!;
    [Child("Panel/Content/Doors/Fans")] private Button _btnFans = null!;
    [Child("Panel/Content/Doors/Delete")] private Button _btnDelAccount = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.UnreadFeedbackReplyChanged, OnUnreadChanged);
        InitEventListener();
    }

    private void InitEventListener()
    {
        // The window just raises the event; binding the account is left to whoever listens.
        _btnFb.OnClick += () => EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(LoginType.Facebook, [FromHere]));
        _btnLogout.OnClick += Logout;
        _btnThumb.OnClick += static () => Host.Current.OpenAddress(GameConfig.StoreUrl);
        // The switch is read at the click, so a changed configuration leads to the other window
        // without a reopening.
        _btnFeedback.OnClick += () => OpenWin(IsAIHelpOpen() ? WinID.SettingSupportDialog : WinID.SettingFeedbackPopup);
        _btnExchange.OnClick += () => OpenWin(WinID.SettingGiftCodePopup);
        _btnAbout.OnClick += () => OpenWin(WinID.SettingAboutPopup);
        _btnFans.OnClick += static () => Host.Current.OpenAddress(GameConfig.FanPageUrl);
        _btnDelAccount.OnClick += AskToDelete;
    }

    /// <summary>
    /// Runs as a routine of this window, unlike the account deletion, which goes through
    /// CoroutineProxy to outlast it.
    /// </summary>
    private void OpenWin(WinID id) => StartRoutine(UIManager.Instance.OpenWin(id));

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        InitView();
    }

    private void InitView()
    {
        var player = Global.UserData;
        _btnExchange.Node.SetActive(player.IsCodeExchangeEnable);
        _playerInfo.SetPlayerData(player, hideIconWhenNotVip: true, nameMaxLen: 8);
        _uidText.Content = StringUtils.FormatLanguage(Texts + "Uid", player.Uid.ToString(CultureInfo.InvariantCulture));
        // A guest may bind and a bound player may log out. A guest under IsAppStoreVerify sees
        // neither button.
        _btnFb.Node.SetActive(Global.IsGuest && !Global.IsAppStoreVerify);
        _btnLogout.Node.SetActive(!Global.IsGuest);
        SetSwitchs();
        SetFeedbackReplyRedDot();
        _btnDelAccount.Node.SetActive(OnDelAccountBtnCheck());
        // When the switch is off, the label is not touched here and keeps its present text.
        if (IsAIHelpOpen())
            _feedBackText.Content = Language.GetText(Texts + "Help");
    }

    private void SetSwitchs()
    {
        var audio = AudioPlayer.Instance;
        // SetSwitch further down calls these callbacks too, so opening the window writes the
        // present values back to where they were read.
        _itemAudio.SetSwitchCallback(audio.SetSoundSwitchValue);
        _itemMusic.SetSwitchCallback(audio.SetMusicSwitchValue);
        _itemVibration.SetSwitchCallback(static isOn => UserPrefs.SetInt(PrefsKeys.SettingVibrationSwitchValue, isOn ? 1 : 0));
        _itemAudio.SetSwitch(audio.IsSoundOn);
        _itemMusic.SetSwitch(audio.IsMusicOn);
        // A missing setting counts as 1, on, and the callback then stores that 1. A stored value
        // other than 1 shows as off and is rewritten as 0.
        _itemVibration.SetSwitch(UserPrefs.GetInt(PrefsKeys.SettingVibrationSwitchValue, 1) == 1);
    }

    private void OnUnreadChanged(object? _) => SetFeedbackReplyRedDot();

    /// <summary>
    /// Called at opening for replies that came before, and through the event for changes after
    /// that.
    /// </summary>
    private void SetFeedbackReplyRedDot() => _redDotGo.SetActive(Global.UserData.FeedbackReplyMsgIdList.Count > 0);

    /// <summary>
    /// Needs exactly the text "1"; a missing or different value counts as off.
    /// </summary>
    private static bool IsAIHelpOpen() => GameGeneralMiniLogicMgr.Instance.GetClientGeneralConfigByKey("aiHelpSwitch") == "1";

    private void Logout()
    {
        // The window closes before listeners of the logout event begin their work.
        CloseWithoutParam();
        EventCenter.Invoke(EventNames.Logout);
    }
}
