using System.Globalization;

namespace Snoutkin.Client;

// How the language writes numbers and dates: the program itself runs without any country's rules.
public sealed partial class Language
{
    private static readonly NumberFormatInfo s_points = Separated(".", ","), s_gaps = Separated("\u00a0", ",");

    public static NumberFormatInfo Numbers => CurrentLanguage switch
    {
        SupportedLanguages.German or SupportedLanguages.Indonesian or SupportedLanguages.Portuguese or SupportedLanguages.Romanian or SupportedLanguages.Vietnamese => s_points,
        SupportedLanguages.French => s_gaps,
        _ => NumberFormatInfo.InvariantInfo,
    };

    private static NumberFormatInfo Separated(string groups, string decimals) =>
        new() { NumberGroupSeparator = groups, NumberDecimalSeparator = decimals, NumberDecimalDigits = 0 };

    /// <summary>Puts a date's pattern, written from the year down, into the order of the language.</summary>
    public static string DatePattern(string pattern) => CurrentLanguage switch
    {
        SupportedLanguages.English or SupportedLanguages.Chinese or SupportedLanguages.ChineseSimplified or SupportedLanguages.ChineseTraditional => pattern,
        SupportedLanguages.German or SupportedLanguages.Romanian => Turned(pattern, "dd.MM.yyyy", "dd.MM."),
        _ => Turned(pattern, "dd/MM/yyyy", "dd/MM"),
    };

    private static string Turned(string pattern, string date, string day) =>
        pattern.Replace("yyyy-MM-dd", date).Replace("yyyy/MM/dd", date).Replace("MM-dd", day).Replace("MM/dd", day).Replace("MM.dd", day);
}
