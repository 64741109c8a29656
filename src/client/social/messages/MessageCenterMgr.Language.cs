/*
 * Holds the texts of mails and notices, which are fetched as a config table. LoadLanguageConfig
 * asks for the table, OnLanguageConfig files its rows by KEY, and GetLanguageText picks the column
 * of the current language. The mail list request runs the load first, and a ConfigChangeEvent runs
 * it again.
 */
using System.Collections;

namespace Snoutkin.Client;

// The words of mails and notices, which no client has with it.
public sealed partial class MessageCenterMgr
{
    /// <summary>
    /// Maps each language to its column in a row. A language without an entry here gets "" for
    /// every key.
    /// </summary>
    private static readonly Dictionary<string, Func<SnoutkinLanguageConfig, string>> s_columns = new()
    {
        [SupportedLanguages.English] = static row => row.English,
        [SupportedLanguages.Chinese] = static row => row.Chinese,
        [SupportedLanguages.ChineseTraditional] = static row => row.ChineseTraditional,
        [SupportedLanguages.Thai] = static row => row.Thai,
        [SupportedLanguages.Vietnamese] = static row => row.Vietnamese,
        [SupportedLanguages.German] = static row => row.German,
        [SupportedLanguages.French] = static row => row.French,
        [SupportedLanguages.Indonesian] = static row => row.Indonesian,
        [SupportedLanguages.Portuguese] = static row => row.Portuguese,
        [SupportedLanguages.Romanian] = static row => row.Romanian,
        [SupportedLanguages.Spanish] = static row => row.Spanish,
        [SupportedLanguages.ChineseSimplified] = static row => row.ChineseSimplified,
    };

    /// <summary>
    /// Empty until the first table arrives; until then every lookup gives "".
    /// </summary>
    private readonly Dictionary<string, SnoutkinLanguageConfig> _languageDict = [];

    /// <summary>The words of mails and notices, which no client has with it.</summary>
    public IEnumerator LoadLanguageConfig() =>
        ConfigCenterMgr.Instance.RequestConfig<SnoutkinLanguageConfigAry>(ConfigKeys.SnoutkinLanguageConfig, OnLanguageConfig);

    private void OnConfigChangeEventHandle(object? _)
    {
        Debug.Log("[MessageCenterMgr] OnConfigChangeEventHandle");
        StartRoutine(LoadLanguageConfig());
    }

    internal void OnLanguageConfig(SnoutkinLanguageConfigAry table)
    {
        // Cleared first, so that rows missing from the new table do not live on; if a KEY comes
        // twice, the later row wins.
        _languageDict.Clear();
        foreach (var row in table.Ary)
            _languageDict[row.KEY] = row;
    }

    /// <summary>"" for an unknown text, and for one that nobody has translated.</summary>
    public string GetLanguageText(string key) =>
        _languageDict.TryGetValue(key, out var row) && s_columns.TryGetValue(Language.CurrentLanguage, out var column) ? column(row) : "";
}
