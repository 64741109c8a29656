/*
 * Helpers for showing names and amounts and for handling lists and number digits. They hold no
 * state between calls; Shuffle alone changes what it is given, while the others return new values
 * or the unchanged text. DivideByBase and CombineByBase are a pair and need the same base to give
 * the number back.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Google.Protobuf;

namespace Snoutkin.Client;

// Names, amounts and lists.
public static partial class Utils
{
    private static readonly string[] s_moneyUnits = ["K", "M", "B", "T"];

    /// <summary>Cuts a nickname to its budget: plain letters and digits count half.</summary>
    public static string ShortenNick(string? nick, int MaxWordCount)
    {
        if (string.IsNullOrEmpty(nick))
            return "";
        if (Language.CurrentLanguage.EqualsAny("Chinese", "ChineseTraditional", "ChineseSimplified"))
            nick = nick.Replace(' ', '\u3000');
        // No character costs more than 1, so a nickname with at most this many characters always
        // fits.
        if (MaxWordCount >= nick.Length)
            return nick;
        float sum = 0;
        for (int at = 0; at < nick.Length;)
        {
            // Steps by whole text elements, so an emoji or a letter with combining marks costs 1
            // and is never cut in two.
            int length = StringInfo.GetNextTextElementLength(nick, at);
            sum += length == 1 && IsAlphaNumericChar(nick[at].ToString()) ? 0.5f : 1;
            // The dots come on top of the budget: "abcdef" with 2 reaches 2.5 at the e and becomes
            // "abcd..".
            if (sum > MaxWordCount)
                return nick[..at] + "..";
            at += length;
        }
        return nick;
    }

    public static bool IsAlphaNumericChar(string str) => str.Length == 1 && char.IsAsciiLetterOrDigit(str[0]);

    /// <summary>
    /// 1234567 is divided twice and gives "1.2M". From 100 units on the fraction is cut off, so
    /// 123456 is "123K". Amounts below 1000, negative ones included, stay plain digits.
    /// </summary>
    public static string ShortenMoney(long num)
    {
        if (num < 1000)
            return num.ToString(CultureInfo.InvariantCulture);
        int unit = 0;
        // The first division already stands for "K", the unit at index 0. The loop stops at the
        // last unit, so larger amounts keep "T" with a longer number.
        float rest = num / 1000f;
        for (; rest >= 1000 && unit < s_moneyUnits.Length - 1; unit++)
            rest /= 1000;
        return (rest >= 100 ? ((long)rest).ToString(CultureInfo.InvariantCulture) : rest.ToString("#.#", Language.Numbers)) + s_moneyUnits[unit];
    }

    public static string ConvertNullString(string? str) => str ?? "";

    /// <summary>The parameters behind an address; a name that comes twice keeps its first value.</summary>
    public static Dictionary<string, string>? GetRequestParameters(string? row)
    {
        // No text gives null and not an empty map, so callers must check for it.
        if (string.IsNullOrEmpty(row))
            return null;
        var parameters = new Dictionary<string, string>();
        foreach (string piece in row.Split('&'))
        {
            var parts = piece.Split('=');
            // A name without "=" gets an empty value. Names and values stay as written, with no
            // URL decoding.
            parameters.TryAdd(parts[0], parts.Length > 1 ? parts[1] : "");
        }
        return parameters;
    }

    /// <summary>The digits of a number, the highest first, filled up with zeros in front.</summary>
    public static List<int> DivideByBase(int num, int size, int maxCount)
    {
        // With a base of 1 the number would never shrink and the loop below would not end.
        ArgumentOutOfRangeException.ThrowIfLessThan(size, 2);
        var digits = new List<int>();
        // The lowest digit comes first, hence the Reverse. 6 in base 2 with maxCount 4 collects 0,
        // 1, 1, is padded with a 0 and turned into 0, 1, 1, 0. A number with more digits than
        // maxCount keeps them all.
        for (; num >= size; num /= size)
            digits.Add(num % size);
        digits.Add(num);
        while (digits.Count < maxCount)
            digits.Add(0);
        digits.Reverse();
        return digits;
    }

    /// <summary>
    /// Undoes DivideByBase: 0, 1, 1, 0 in base 2 runs through 0, 1, 3 to 6. An empty list gives 0.
    /// </summary>
    public static int CombineByBase(List<int> list, int size) => list.Aggregate(0, (sum, digit) => sum * size + digit);

    public static List<T> Shuffle<T>(List<T> list)
    {
        // The span lies over the list's own storage, so the caller's list itself is shuffled and
        // returned.
        Random.Shared.Shuffle(CollectionsMarshal.AsSpan(list));
        return list;
    }

    /// <summary>A copy that shares nothing with the original.</summary>
    public static T Copy<T>(T obj) where T : IDeepCloneable<T> => obj.Clone();

    /// <summary>
    /// The list is new, but its elements are shared with the source.
    /// </summary>
    public static List<T> TransitionPbList<T>(IEnumerable<T> pbList) => [.. pbList];

    /// <summary>
    /// Gives the number behind the enum value, not its name.
    /// </summary>
    public static string ConvertEnumToString<T>(T e) where T : struct, Enum => e.ToInt().ToString(CultureInfo.InvariantCulture);
}
