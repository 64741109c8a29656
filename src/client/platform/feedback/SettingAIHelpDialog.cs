/*
 * Offers the in-game questions and an outside support screen behind one static Service. OnAwake
 * starts the service in the player's language, and its callback OnAIHelpInit passes on who the
 * player is through UpdateUserInfo. A click on the support button asks the service to show its
 * screen and opens the in-game popup when that fails.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Two ways to help: common questions in the game, or the support service's own screen.</summary>
public sealed class SettingAIHelpDialog : UIWin
{
    private const string EntrancedId = "E001";

    private static readonly Dictionary<string, string> Languages = new()
    {
        ["German"] = "de", ["French"] = "fr", ["Spanish"] = "es", ["Portuguese"] = "pt", ["Indonesian"] = "id", ["Thai"] = "th",
        ["Vietnamese"] = "vi", ["Romanian"] = "ro", ["Chinese"] = "zh-CN", ["ChineseSimplified"] = "zh-CN", ["ChineseTraditional"] = "zh-TW",
    };

    [Child("Panel/Content/Faq")] private Button _btnFAQ = null!;
    [Child("Panel/Content/Support")] private Button _btnAIHelp = null!;

    private string _curLang = "en";

    /// <summary>
    /// The default does nothing and shows nothing, so callers need no null check. A service must be
    /// set before OnAwake runs, or that dialog does not initialise it.
    /// </summary>
    public static ICustomerSupport Service { get; set; } = new NoCustomerSupport();

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnFAQ.OnClick += () => StartRoutine(UIManager.Instance.OpenWin(WinID.SettingFeedbackPopup));
        _btnAIHelp.OnClick += OnBtnAIHelpClick;
        // This comes before Initialize because the callback logs _curLang, and NoCustomerSupport
        // calls it back at once.
        _curLang = GetLanguage();
        Service.Initialize(_curLang, OnAIHelpInit);
    }

    public static string GetLanguage() => Languages.GetValueOrDefault(Language.CurrentLanguage, "en");

    private void OnAIHelpInit()
    {
        Debug.Log("[SettingAIHelpDialog] initialised for " + _curLang);
        UpdateUserInfo();
    }

    public static void UpdateUserInfo()
    {
        var player = Global.UserData;
        // A missing response or pay record makes the comparison with null false, so such a player
        // counts as unpaid, as does a total of 0.
        string tag = player.LoginRspPb?.PayHabitInfo?.Total >= 1 ? "paid" : "unpaid";
        string custom = new JObject { ["orbelle_id"] = player.IslandData.IslandId }.ToString(Formatting.None);
        Service.UpdateUserInfo(player.Uid.ToString(CultureInfo.InvariantCulture), player.Name, tag, custom);
        Debug.Log("UpdateUserInfo userFlags:" + tag);
    }

    private void OnBtnAIHelpClick()
    {
        if (!Service.Show(EntrancedId))
            // A button that does nothing would leave the player without any help.
            StartRoutine(UIManager.Instance.OpenWin(WinID.SettingFeedbackPopup));
    }
}
