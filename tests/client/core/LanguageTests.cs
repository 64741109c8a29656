using System.Globalization;
using System.Text.RegularExpressions;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Every language says everything that English says, with the same places for numbers and names, in letters that can be drawn.</summary>
public sealed partial class LanguageTests : ClientTest
{
    public static TheoryData<string> Languages => [.. Directory.EnumerateDirectories(WrittenWords.Folder).Select(static folder => Path.GetFileName(folder)!).Where(static name => name != "English").Order()];

    [Theory]
    [MemberData(nameof(Languages))]
    public void ALanguageIsComplete(string language)
    {
        var english = WrittenWords.Of("English");
        var texts = WrittenWords.Of(language);
        Assert.True(english.Count > 1000, "the English words are missing");
        Assert.Equal([], english.Keys.Except(texts.Keys).Select(static key => "missing: " + key));
        Assert.Equal([], texts.Keys.Except(english.Keys).Select(static key => "superfluous: " + key));
        Assert.Equal([], english.Where(pair => Marks(pair.Value) != Marks(texts[pair.Key])).Select(pair => $"{pair.Key}: {texts[pair.Key]}"));
    }

    [PackagedFact]
    public void AFontHasEveryLetter()
    {
        // The fonts of all scripts are loaded one after the other.
        Until("the fonts are there", static () => Has('ก'));
        string[] folders = [WrittenWords.Folder, Path.Combine(AppContext.BaseDirectory, "tables")];
        var missing = folders.SelectMany(static folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            .SelectMany(static file => File.ReadAllText(file).Distinct().Where(static letter => !Has(letter)).Select(letter => $"{letter} (U+{(int)letter:X4}) in {file}"));
        Assert.Equal([], missing);
    }

    /// <summary>Marks over and under other letters take no room of their own.</summary>
    private static bool Has(char letter) =>
        char.IsWhiteSpace(letter) || char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.Format || Font.Default?.Advance(letter, 20) > 0;

    private static string Marks(string text) => string.Join(' ', Mark().Matches(text).Select(static match => match.Value).Distinct().Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\{\w[^}|]*\}|</?[a-zA-Z#][^>]*>")]
    private static partial Regex Mark();
}
