/*
 * Loads the interface's fonts into static fields that all labels share. Language.Initialize starts
 * the work through ReloadFont, and LoadFonts then runs as a coroutine: number font, title font,
 * the FontReloaded event, and last the fallback fonts. Labels pick up the two main fonts in
 * SetFont.
 */
using System.Collections;

namespace Snoutkin.Client;

// The two fonts of the interface. Labels that are older than the fonts hear of them.
public sealed partial class Language
{
    public enum FontName { None = 0, TitleFont = 1, NumberFont = 2 }

    private const string NumberFontPath = "Assets/Fonts/NumberFont";
    private const string ChineseFontPath = "Assets/Fonts/ChineseFont";
    private const string LocalFontPath = "Variants/Localization/{0}/Fonts/Font";

    /// <summary>Players' names come in every script, whatever the language of the game.</summary>
    private static readonly string[] StandIns = [ChineseFontPath, "Assets/Fonts/ThaiFont"];

    /// <summary>
    /// Null until loaded; SetFont then leaves the label's font as it is.
    /// </summary>
    private static Font? s_titleFont, s_numberFont;

    public static void ReloadFont() => CoroutineProxy.StartWithoutStop(LoadFonts());

    /// <summary>Whether titles and numbers use one font in this language.</summary>
    public static bool IsSameFont() => CurrentLanguage is SupportedLanguages.English or SupportedLanguages.French or SupportedLanguages.German
        or SupportedLanguages.Indonesian or SupportedLanguages.Portuguese or SupportedLanguages.Spanish;

    private static IEnumerator LoadFonts()
    {
        // Comes first because the title font may be this same one.
        yield return LoadFont(NumberFontPath, font => s_numberFont = font);
        Font.Default = s_numberFont ?? Font.Default;
        if (IsSameFont())
            s_titleFont = s_numberFont;
        else
            yield return LoadFont(TitleFontPath(), font => s_titleFont = font);
        // Sent once both main fonts have been tried, without waiting for the fallbacks. Listening
        // labels refresh and call Initialize again, which returns at once because its flag is
        // already set.
        EventCenter.Invoke(EventNames.FontReloaded);
        foreach (string path in StandIns)
            yield return LoadFont(path, font =>
            {
                if (font != null)
                    Font.AddFallback(font);
            });
    }

    /// <summary>
    /// German, for example, gives "Variants/Localization/German/Fonts/Font".
    /// </summary>
    private static string TitleFontPath() => CurrentLanguage is SupportedLanguages.Chinese or SupportedLanguages.ChineseSimplified
        ? ChineseFontPath
        : StringUtils.Format(LocalFontPath, CurrentLanguage);

    private static IEnumerator LoadFont(string path, Action<Font?> take)
    {
        var request = GameAssetsManager.LoadAsset<Font>(path);
        yield return Wait.Until(request.IsLoadComplete);
        // The cast hands on null when the asset is missing or no Font, so each callback has to
        // accept null.
        take(request.GetAsset(0) as Font);
    }
}
