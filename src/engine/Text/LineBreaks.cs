using System.Globalization;

namespace Snoutkin.Engine;

/// <summary>Where a line may end.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "，。、；：？！）】》」』”’…·%,.;:?!)]}";
    private const string NeverLast = "（【《「『“‘([{";

    /// <summary>French keeps a gap before them.</summary>
    private const string AfterGap = ":;?!»%";

    /// <summary>Between words; in Chinese between almost all signs; in Thai, which has no gaps between words, before a syllable's leading vowel.</summary>
    public static bool IsGood(char before, char next)
    {
        if (char.IsWhiteSpace(next))
            return false;
        if (char.IsWhiteSpace(before) || before == '\u200b')
            return before is not ('\u00a0' or '\u202f') && !AfterGap.Contains(next);
        if (before == '-' && char.IsLetter(next))
            return true;
        if (next is >= 'เ' and <= 'ไ')
            return IsThai(before) && before is not ('ะ' or 'ำ');
        return (IsWide(before) || IsWide(next)) && !NeverFirst.Contains(next) && !NeverLast.Contains(before);
    }

    /// <summary>Where a word that is too long may be cut: never between a letter and its marks.</summary>
    public static bool IsPossible(char before, char next) =>
        !char.IsLowSurrogate(next) && next is not ('ะ' or 'า' or 'ำ') && before is not (>= 'เ' and <= 'ไ') &&
        CharUnicodeInfo.GetUnicodeCategory(next) is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.Format);

    /// <summary>One Chinese sign, with whatever ends its sentence.</summary>
    public static bool IsSingleSign(ReadOnlySpan<char> line) =>
        line.TrimEnd().TrimEnd(NeverFirst) is [var sign] && IsWide(sign);

    private static bool IsThai(char c) => c is >= '\u0e00' and <= '\u0e7f';
    private static bool IsWide(char c) => c is >= '\u2e80' and <= '\u9fff' or >= '\uf900' and <= '\ufaff' or >= '\uff00' and <= '\uffef';
}
