using System.Collections;

namespace Snoutkin.Client;

public sealed class MessageCenterMgr : MonoSingleton<MessageCenterMgr>
{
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

    private readonly Dictionary<string, SnoutkinLanguageConfig> _languageDict = [];

    public int IsAmsg { get; set; }
    public int rewardCount => 0;
    public void ReceiveNewMessageHandler() { }

    /// <summary>The words of mails and notices, which no client has with it.</summary>
    public IEnumerator LoadLanguageConfig() =>
        ConfigCenterMgr.Instance.RequestConfig<SnoutkinLanguageConfigAry>(ConfigKeys.SnoutkinLanguageConfig, OnLanguageConfig);

    internal void OnLanguageConfig(SnoutkinLanguageConfigAry table)
    {
        _languageDict.Clear();
        foreach (var row in table.Ary)
            _languageDict[row.KEY] = row;
    }

    /// <summary>"" for an unknown text, and for one that nobody has translated.</summary>
    public string GetLanguageText(string key) =>
        _languageDict.TryGetValue(key, out var row) && s_columns.TryGetValue(Language.CurrentLanguage, out var column) ? column(row) : "";
}
