/*
 * Defines the language names used throughout the texts code and maps them to other naming schemes.
 * GetLangByUserSystemLang turns a device's language code into one of these names when the player
 * has chosen none, ConvertToServerLang turns a name into a server code, and WrittenAs tells which
 * language's text file to read. The static list from GetList decides which languages can be
 * detected and which is the default.
 */
namespace Snoutkin.Client;

/// <summary>The languages of the game: their names, and what servers and devices call them.</summary>
public static class SupportedLanguages
{
    /// <summary>
    /// The names also become part of the paths of text files and fonts, so renaming a constant
    /// changes where those are looked up.
    /// </summary>
    public const string English = nameof(English);
    public const string Chinese = nameof(Chinese);
    public const string ChineseTraditional = nameof(ChineseTraditional);
    public const string Thai = nameof(Thai);
    public const string Vietnamese = nameof(Vietnamese);
    public const string German = nameof(German);
    public const string French = nameof(French);
    public const string Indonesian = nameof(Indonesian);
    public const string Portuguese = nameof(Portuguese);
    public const string Romanian = nameof(Romanian);
    public const string Spanish = nameof(Spanish);

    /// <summary>Only somebody who chooses it gets this one; a device in simplified Chinese has <see cref="Chinese"/>.</summary>
    public const string ChineseSimplified = nameof(ChineseSimplified);

    private static readonly Dictionary<string, string> ServerCodes = new()
    {
        [English] = "en_us", [Chinese] = "zh_cn", [ChineseTraditional] = "zh_tw", [Thai] = "th_th", [Vietnamese] = "vi_vn",
        [German] = "de_de", [French] = "fr_fr", [Indonesian] = "id_id", [Portuguese] = "pt_pt", [Romanian] = "ro_ro", [Spanish] = "es_mx",
    };

    /// <summary>
    /// Keyed by the language part alone, in any case. Indonesian has two entries because "in" is
    /// the older code for "id".
    /// </summary>
    private static readonly Dictionary<string, string> DeviceLanguages = new(StringComparer.OrdinalIgnoreCase)
    {
        ["en"] = English, ["zh"] = Chinese, ["th"] = Thai, ["vi"] = Vietnamese, ["de"] = German, ["fr"] = French,
        ["id"] = Indonesian, ["in"] = Indonesian, ["pt"] = Portuguese, ["ro"] = Romanian, ["es"] = Spanish,
    };

    /// <summary>
    /// Remembers the latest conversion, so repeated calls for the same language skip the
    /// dictionary.
    /// </summary>
    private static (string Language, string Code) s_lastConverted = ("", "");

    public static List<string> CurPlatformLangList { get; } = GetList();
    public static string CurPlatformDefaultLang => CurPlatformLangList[0];

    /// <summary>
    /// Order matters: the first entry is the default language, used for unknown devices and for
    /// texts without a translation.
    /// </summary>
    public static List<string> GetList() =>
        [English, Chinese, ChineseTraditional, Thai, Vietnamese, German, French, Indonesian, Portuguese, Romanian, Spanish, ChineseSimplified];

    /// <param name="sysLanguage">As "en" or "zh-TW".</param>
    public static string GetLangByUserSystemLang(string sysLanguage)
    {
        // "zh-Hant-HK" becomes "zh", "Hant" and "HK". The first part selects Chinese, and either
        // of the others makes it ChineseTraditional; "zh-CN" stays Chinese, and "pt-BR" gives
        // Portuguese.
        var parts = sysLanguage.Split('-', '_');
        if (!DeviceLanguages.TryGetValue(parts[0], out var language) || !CurPlatformLangList.Contains(language))
            return CurPlatformDefaultLang;
        bool isTraditional = parts.Skip(1).Any(p => p.ToUpperInvariant() is "TW" or "HK" or "MO" or "HANT");
        return language == Chinese && isTraditional ? ChineseTraditional : language;
    }

    public static string ConvertToServerLang(string language)
    {
        // A name without a server code is returned unchanged.
        if (s_lastConverted.Language != language)
            s_lastConverted = (language, ServerCodes.GetValueOrDefault(language, language));
        return s_lastConverted.Code;
    }

    /// <summary>Whose texts a language uses.</summary>
    public static string WrittenAs(string language) => language == ChineseSimplified ? Chinese : language;

    public static void OnUserChangeLanguage() => s_lastConverted = ("", "");
}
