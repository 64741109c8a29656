namespace Snoutkin.Client;

/// <summary>The game's words in the player's language.</summary>
public sealed partial class Language
{
    /// <summary>In a text: the short name of the way the player is logged in.</summary>
    public const string PlatformWildcard = "[Platform.Abbreviation]";

    private const string BuiltInTexts = "Localization/{0}/Language";

    private static Dictionary<string, string> s_localLangDict = new(4096);
    private static string s_currentLanauage = "";
    private static bool s_isInitialized;

    public static bool IsInitialized => s_isInitialized;

    public static string CurrentLanguage
    {
        get => GetCurrentLanguage();
        set
        {
            SetCurrentLanguage(value);
            SupportedLanguages.OnUserChangeLanguage();
        }
    }

    /// <summary>The player's choice; without one, what the device speaks.</summary>
    public static string GetCurrentLanguage()
    {
        s_currentLanauage = DevicePrefs.GetString(PrefsKeys.Language);
        if (s_currentLanauage.Length > 0)
            return s_currentLanauage;
        string device = Host.Current.Language;
        return s_currentLanauage = SupportedLanguages.GetLangByUserSystemLang(device.Length > 0 ? device : NativeInterface.GetSystemLanguage());
    }

    public static void SetCurrentLanguage(string lang)
    {
        s_currentLanauage = lang;
        s_isInitialized = false;
        s_localLangDict = new Dictionary<string, string>(4096);
        DevicePrefs.SetString(PrefsKeys.Language, lang);
        DevicePrefs.Save();
    }

    /// <summary>Reads the texts that came with the program, once for a language. A failed attempt counts, too.</summary>
    public static void Initialize()
    {
        if (s_isInitialized)
            return;
        s_isInitialized = true;
        // What nobody has translated yet is said in the default language.
        foreach (string language in (string[])[SupportedLanguages.CurPlatformDefaultLang, SupportedLanguages.WrittenAs(CurrentLanguage)])
            foreach (var (key, text) in ReadBuiltInTexts(language))
                s_localLangDict[key] = text;
        ReloadFont();
    }

    private static Dictionary<string, string> ReadBuiltInTexts(string language)
    {
        var texts = new Dictionary<string, string>();
        if (BuiltInText.Read(StringUtils.Format(BuiltInTexts, language)) is { } file)
            TextParser.Parse(file, texts, false);
        return texts;
    }

    /// <summary>"" when nobody has written the text.</summary>
    public static string GetText(string key, bool replaceWildcard = true)
    {
        string text = I18NManager.Instance.QueryLanguageText(key);
        if (text.Length > 0)
            return text;
        if (!s_localLangDict.TryGetValue(key, out text!) || text.Length == 0)
            text = LanguagePacked.GetText(key);
        if (text.Length > 0)
            return replaceWildcard ? ReplaceWildcard(text) : text;
        if (Debug.enabled)
            Debug.LogWarning(StringUtils.Format("[Language] The key \"{0}\" doesn't exist or is empty.", key));
        return text;
    }

    /// <summary>The texts of key0, key1 and so on, as many as came with the program.</summary>
    public static string[] GetArray(string key) => GetArray(key, 0);

    public static string[] GetArray(string key, int startIdx)
    {
        var texts = new List<string>();
        for (int i = startIdx; ContainsKey(key + i); i++)
            texts.Add(GetText(key + i));
        return [.. texts];
    }

    /// <summary>Whether the text came with the program; remote texts do not count.</summary>
    public static bool ContainsKey(string key) => s_localLangDict.ContainsKey(key);

    public static string ReplaceWildcard(string value)
    {
        if (!value.Contains(PlatformWildcard, StringComparison.Ordinal))
            return value;
        string name = LoginType.GetAbbreviationKeyInLanguage(Global.loginType);
        return name.Length == 0 ? value : value.Replace(PlatformWildcard, GetText("Common.Platform.Abbreviation." + name, false));
    }

    /// <summary>A new process, as tests see it.</summary>
    internal static void Forget()
    {
        s_isInitialized = false;
        s_localLangDict = new Dictionary<string, string>(4096);
    }
}
