using System.Collections;

namespace Snoutkin.Client;

/// <summary>Texts that the content server offers in place of those that came with the program.</summary>
public sealed class I18NManager : ObjectSingleton<I18NManager>
{
    public IEnumerator InitI18nConfig()
    {
        yield break;
    }

    public string QueryLanguageText(string key) => "";

    /// <summary>The picture that the content server has for a key; empty without one.</summary>
    public string QueryCdnImageUrl(string key) => "";
}
