/*
 * Recognises tester commands typed into a text field and runs them. ExcuteCommand turns the input
 * into upper case and Excute walks through Commands from the top, running the first entry that
 * fits with the rest of the text as its argument. The work is done by handler objects, other
 * managers or the small methods at the end. Commands that alter what is read at start quit the
 * game afterwards.
 */
namespace Snoutkin.Client;

// What can be typed.
public sealed partial class GameDebuger
{
    /// <summary>
    /// Command texts must be in upper case, since the input is converted before it is compared.
    /// </summary>
    public const string CMD_FPS = "@FPS";
    public const string CMD_LOG = "@LOG";
    public const string CMD_LANG = "@LANG";
    public const string CMD_CGI = "@CGI";
    public const string CMD_CHAT = "@CHAT";
    public const string CMD_NewDay = "@NEWDAY";
    public const string CMD_AppStoreVerify = "@__IOS_APPSTORE_VERIFY__";
    public const string CMD_TestAd = "@TESTAD";
    public const string CMD_JsonPrettyPrint = "@JSONPP";
    public const string CMD_DisableDebugLog = "@NOLOG";
    public const string CMD_StackTraceLogging = "@ST";
    public const string CMD_NEW_GUEST = "@GUEST";
    public const string CMD_CHANGE_PLAT = "@PLAT";
    public const string CMD_GAME_TOOL = "@TOOL";
    public const string CMD_CLEAR_CONFIG = "@CLEAR_CONFIG";

    /// <summary>
    /// Whole demands the exact text, so even a trailing blank prevents a match; Start accepts
    /// anything after it.
    /// </summary>
    private enum Fits { Whole, Start }

    private bool _isAppStoreVerify;

    /// <summary>Tried from the top. What follows a start goes to the command without blanks around it.</summary>
    private (string Text, Fits Fits, Action<string> Run)[] Commands =>
    [
        (CMD_FPS, Fits.Whole, _ => _fpsCmdHandler.Toggle()),
        (CMD_LOG, Fits.Whole, _ => _logCmdHandler.Open()),
        (CMD_LANG, Fits.Whole, _ => _langCmdHandler.Toggle()),
        (CMD_CGI + " ", Fits.Start, GameCommandCgi.Handle),
        (CMD_CHAT + " ", Fits.Start, GameCommandChat.Handle),
        (CMD_NewDay, Fits.Whole, _ => NewDays.NewDay()),
        (CMD_AppStoreVerify, Fits.Whole, _ => Global.IsAppStoreVerify = _isAppStoreVerify = !_isAppStoreVerify),
        (CMD_TestAd, Fits.Start, _ => AdvertisingMgr.Instance.ShowTestUI()),
        (CMD_JsonPrettyPrint, Fits.Start, _ => JsonPrettyPrinter.enabled = !JsonPrettyPrinter.enabled),
        (CMD_DisableDebugLog, Fits.Start, _ => _logCmdHandler.SwitchOff()),
        (CMD_StackTraceLogging + "_", Fits.Start, GameCommandLoggingSetting.Instance.Handle),
        (CMD_NEW_GUEST, Fits.Whole, _ => BecomeNewGuest()),
        (CMD_CHANGE_PLAT + " ", Fits.Start, ChangePlatform),
        (CMD_GAME_TOOL + " ", Fits.Start, ShowTools),
        (CMD_CLEAR_CONFIG, Fits.Whole, _ => ClearConfig()),
    ];

    /// <summary>True when the text was a command: the field that it was typed into then does nothing with it.</summary>
    public static bool ExcuteCommand(string cmd) => Instance.IsAlive() && Instance.Excute(cmd.ToUpperInvariant());

    /// <summary>
    /// False leaves the text to the field as ordinary input.
    /// </summary>
    private bool Excute(string cmd)
    {
        foreach (var (text, fits, run) in Commands)
        {
            if (fits == Fits.Whole ? cmd != text : !cmd.StartsWith(text, StringComparison.Ordinal))
                continue;
            run(cmd[text.Length..].Trim());
            return true;
        }
        return false;
    }

    private static void BecomeNewGuest()
    {
        GameConfig.NewGuest();
        Utils.QuitGame();
    }

    /// <summary>
    /// Writes both flags each time: "TW" gives 1 and 0, "ALIPAY" 0 and 1, and any other word clears
    /// both.
    /// </summary>
    private static void ChangePlatform(string platform)
    {
        DevicePrefs.SetInt(PrefsKeys.IsTwIos, platform == "TW" ? 1 : 0);
        DevicePrefs.SetInt(PrefsKeys.IsAliIos, platform == "ALIPAY" ? 1 : 0);
        // Drops the remembered way of logging in, so the next start does not reuse the one from
        // the former platform.
        DevicePrefs.SetInt(PrefsKeys.AutoLoginType, Global.NoLoginType);
        DevicePrefs.Save();
        Utils.QuitGame();
    }

    private void ShowTools(string wish)
    {
        // Any word but "SHOW" counts as hiding.
        bool show = wish == "SHOW";
        if (show)
            CreateDebugButton();
        // Sent in both cases, after the button has been requested, so listeners also learn of
        // hiding.
        EventCenter.Invoke(EventNames.UpdateGameToolValueEvent, show);
    }

    private static void ClearConfig()
    {
        ConfigCenterMgr.Instance.ClearConfig();
        Utils.QuitGame();
    }
}
