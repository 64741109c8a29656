/*
 * Holds the last resort of Language.GetText: when remote and built-in texts both have nothing for
 * a key, one of three small tables is chosen by the current language, English for languages
 * without a table.
 */
namespace Snoutkin.Client;

/// <summary>The few words that stand even when no text file can be read.</summary>
public static class LanguagePacked
{
    /// <summary>
    /// Keep the keys of the three tables alike, since a key missing from the German table is not
    /// looked up here.
    /// </summary>
    public static readonly Dictionary<string, string> EnglishLangDict = new()
    {
        ["Guest"] = "Guest", ["Update.title"] = "Version Update", ["Update.laterButton"] = "Cancel", ["Update.updateButton"] = "Upgrade",
    };

    public static readonly Dictionary<string, string> GermanLangDict = new()
    {
        ["Guest"] = "Gast", ["Update.title"] = "Version aktualisieren", ["Update.laterButton"] = "Später", ["Update.updateButton"] = "Hochstufen",
    };

    public static readonly Dictionary<string, string> ChineseTraditionalLangDict = new()
    {
        ["Guest"] = "遊客", ["Update.title"] = "版本更新", ["Update.laterButton"] = "稍 後", ["Update.updateButton"] = "升 級",
    };

    public static Dictionary<string, string> GetCurrentLangDict() => Language.CurrentLanguage switch
    {
        SupportedLanguages.German => GermanLangDict,
        SupportedLanguages.ChineseTraditional => ChineseTraditionalLangDict,
        _ => EnglishLangDict,
    };

    /// <summary>
    /// An unknown key gives "", which Language.GetText treats as a missing text.
    /// </summary>
    public static string GetText(string key) => GetCurrentLangDict().GetValueOrDefault(key, "");
}
