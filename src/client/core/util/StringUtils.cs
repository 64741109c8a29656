/*
 * Builds the texts that players see for numbers, durations and countdowns, along with a few string
 * helpers. The duration methods split seconds by division and remainder and pass the parts to
 * FormatLanguage, which looks up the pattern by key and fills it through Format. The short number
 * forms choose a unit by length and leave the rounding to Shorten.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Snoutkin.Client;

/// <summary>Texts made of numbers and durations.</summary>
public static class StringUtils
{
    private const long SecondsPerDay = 86400;

    /// <summary>
    /// A null pattern gives an empty text instead of the exception that string.Format throws.
    /// Plurals.Provider goes into each overload without a provider parameter, so patterns are
    /// treated alike whatever the number of arguments.
    /// </summary>
    public static string Format(string? format, object? arg0) => format == null ? "" : string.Format(Plurals.Provider, format, arg0);
    public static string Format(string? format, object? arg0, object? arg1) => format == null ? "" : string.Format(Plurals.Provider, format, arg0, arg1);
    public static string Format(string? format, object? arg0, object? arg1, object? arg2) =>
        format == null ? "" : string.Format(Plurals.Provider, format, arg0, arg1, arg2);

    public static string Format(string? format, params object?[]? args) => format == null || args == null ? "" : string.Format(Plurals.Provider, format, args);

    public static string Format(IFormatProvider provider, string? format, params object?[]? args) =>
        format == null || args == null ? "" : string.Format(provider, format, args);

    public static string FormatLanguage(string languageKey, params object?[] args) => Format(Language.GetText(languageKey, true), args);

    /// <summary>1,234,567, with the marks of the player's language.</summary>
    public static string FormatNumberWithSplit(long number) => number.ToString("N0", Language.Numbers);

    /// <summary>The unit follows from the number's length, before rounding: 999999 is "1000K".</summary>
    public static string FormatBigNumber(long number, int dotNum = 2) => LengthOf(number) switch
    {
        <= 4 => FormatNumberWithSplit(number),
        <= 6 => Shorten(number, 1e3f, dotNum, "K"),
        <= 9 => Shorten(number, 1e6f, dotNum, "M"),
        <= 12 => Shorten(number, 1e9f, dotNum, "B"),
        _ => Shorten(number, 1e12f, dotNum, "T"),
    };

    public static string FormatBigNumberCN(long number) => FormatBigNumberChinese(number, "万", "亿");
    public static string FormatBigNumberTW(long number) => FormatBigNumberChinese(number, "萬", "億");

    /// <summary>
    /// Units step by four digits: 12345678 has eight, is divided by 10000 and becomes 1234.57 with
    /// the first unit; 123456789 has nine and becomes 1.23 with the second.
    /// </summary>
    private static string FormatBigNumberChinese(long number, string tenThousands, string hundredMillions) => LengthOf(number) switch
    {
        <= 4 => FormatNumberWithSplit(number),
        <= 8 => Shorten(number, 1e4f, 2, tenThousands),
        _ => Shorten(number, 1e8f, 2, hundredMillions),
    };

    private static int LengthOf(long number) => number.ToString(CultureInfo.InvariantCulture).Length;

    /// <summary>
    /// Rounds to at most dotNum decimals and drops zeros at the end, so 20000 in ten thousands is
    /// "2". Math.Round accepts 0 to 15 decimals and throws for others.
    /// </summary>
    private static string Shorten(long number, float unit, int dotNum, string name) => Math.Round((double)(number / unit), dotNum).ToString(Language.Numbers) + name;

    /// <summary>
    /// Hours are not wrapped into days: 90061 gives "25:01:01".
    /// </summary>
    public static string SecondToHMS(long value) => $"{value / 3600:D2}:{value / 60 % 60:D2}:{value % 60:D2}";

    public static string SecondToDHMS(long value)
    {
        // The pattern gets all four parts in either case; below one day the first is 0. 90061
        // gives 1, 1, 1 and 1.
        long rest = value % SecondsPerDay;
        return FormatLanguage(value < SecondsPerDay ? "Common.Time.LastDay" : "Common.Time.DHMS", value / SecondsPerDay, rest / 3600, rest / 60 % 60, rest % 60);
    }

    /// <summary>
    /// Minutes and seconds are dropped, not rounded.
    /// </summary>
    public static string SecondToDH(long value) => FormatLanguage("Common.Time.DH", value / SecondsPerDay, value % SecondsPerDay / 3600);

    /// <summary>
    /// Picks the pattern by the largest part that is not zero: 90061 shows 1 day, 1 hour, 1 minute
    /// without the second, 3600 shows 1, 0, 0 with seconds.
    /// </summary>
    public static string GetCountdownStringWithUnits(long leftSecond)
    {
        // A countdown that has run out stays at 0 seconds instead of going negative.
        int left = Math.Max(0, unchecked((int)leftSecond));
        var (days, hours, minutes, seconds) = (left / 86400, left / 3600 % 24, left / 60 % 60, left % 60);
        if (days > 0)
            return FormatLanguage("Common.Time.DHM", days, hours, minutes);
        if (hours >= 1)
            return FormatLanguage("Common.Time.HMS", hours, minutes, seconds);
        return minutes >= 1 ? FormatLanguage("Common.Time.MS", minutes, seconds) : FormatLanguage("Common.Second", seconds);
    }

    /// <summary>
    /// Hashes the UTF-8 bytes and gives 32 lower-case hex digits; null counts as an empty text.
    /// </summary>
    public static string GetMD5WithString(string? source) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(source ?? "")));

    /// <summary>
    /// Turns no-break spaces into ordinary ones.
    /// </summary>
    public static string SaveSpaceString(string str) => str.Replace('\u00A0', ' ');
}
