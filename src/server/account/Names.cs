using System.Globalization;

namespace Snoutkin.Server;

/// <summary>Everybody's client draws the names of players and clans.</summary>
internal static class Names
{
    /// <summary>Letters and signs by their category that leave the place empty.</summary>
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>Unseen signs come along when text is copied, and some turn the words around them. Those between joined letters stay.</summary>
    public static string Clean(string name) =>
        string.Concat(name.Where(static letter => letter is '\u200C' or '\u200D' || char.GetUnicodeCategory(letter) != UnicodeCategory.Format)).Trim();

    /// <summary>It has to fit, something of it has to be seen, and nothing in it may look like markup.</summary>
    public static bool IsFit(string name, int longest) =>
        name.Length <= longest && name.Any(IsSeen) && !name.Any(static letter => char.IsControl(letter) || letter is '<' or '>');

    private static bool IsSeen(char letter) => !Blanks.Contains(letter) && char.GetUnicodeCategory(letter)
        is not (UnicodeCategory.Format or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
            or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Control);
}
