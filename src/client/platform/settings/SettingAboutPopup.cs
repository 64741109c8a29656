/*
 * Shows the player id, version, platform and fan page, and opens two web addresses. OnAwake ties
 * the buttons to their addresses; OnOpen has InitView fill the texts anew, so they follow the
 * current player and configuration.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Which game this is, and whose player sits before it.</summary>
public sealed class SettingAboutPopup : UIWin
{
    /// <summary>
    /// Keeps the build number on the same line as the version when the text wraps.
    /// </summary>
    private const char NoBreakSpace = '\u00A0';

    [Child("Panel/Content/Uid")] private Text _uidText = null!;
    [Child("Panel/Content/Version")] private Text _versionText = null!;
    [Child("Panel/Content/Platform")] private Text _platformText = null!;
    [Child("Panel/Content/Fans")] private Button _btnFansUrl = null!;
    [Child("Panel/Content/Fans/Text")] private Text _fansUrlText = null!;
    [Child("Panel/Content/Terms/BtnTerms")] private Button _btnTerms = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        // The address is read at the click and not when the handler is added.
        _btnFansUrl.OnClick += static () => Host.Current.OpenAddress(GameConfig.FanPageUrl);
        _btnTerms.OnClick += static () => Host.Current.OpenAddress(GameConfig.PrivacyPolicyUrl);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        InitView();
    }

    private void InitView()
    {
        _uidText.Content = StringUtils.FormatLanguage("Settings.SettingPanel.Uid", Global.UserData.Uid.ToString(CultureInfo.InvariantCulture));
        _fansUrlText.Content = GameConfig.FanPageUrl;
        string version = StringUtils.FormatLanguage("Settings.SettingAbout.Version", GameConfig.FullVersion);
        // With revision 7 and build number 120, the version text is followed by "(7)", a no-break
        // space and "120".
        _versionText.Content = StringUtils.Format("{0}({1}){2}{3}", version, DevicePrefs.GetInt(HotPatchLoader.RevisionKey), NoBreakSpace, GameSettings.Instance.buildNumber);
        _platformText.Content = StringUtils.Format("{0}  {1}", GameConfig.AppPlatform, GameSettings.GameCgiType);
    }
}
