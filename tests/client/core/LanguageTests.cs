using System.Text.RegularExpressions;

namespace Snoutkin.Client.Tests;

/// <summary>Every language says everything that English says, with the same places for numbers and names.</summary>
public sealed partial class LanguageTests
{
    private static readonly string s_folder = Path.Combine(AppContext.BaseDirectory, "BuiltIn", "Localization");

    public static TheoryData<string> Languages => [.. Directory.EnumerateDirectories(s_folder).Select(static folder => Path.GetFileName(folder)!).Where(static name => name != "English").Order()];

    [Theory]
    [MemberData(nameof(Languages))]
    public void ALanguageIsComplete(string language)
    {
        var english = Read("English");
        var texts = Read(language);
        Assert.True(english.Count > 1000, "the English words are missing");
        Assert.Equal([], english.Keys.Except(texts.Keys).Select(static key => "missing: " + key));
        Assert.Equal([], texts.Keys.Except(english.Keys).Select(static key => "superfluous: " + key));
        Assert.Equal([], english.Where(pair => Marks(pair.Value) != Marks(texts[pair.Key])).Select(pair => $"{pair.Key}: {texts[pair.Key]}"));
    }

    private static Dictionary<string, string> Read(string language) =>
        Directory.EnumerateFiles(Path.Combine(s_folder, language), "*.txt", SearchOption.AllDirectories)
            .SelectMany(File.ReadLines)
            .Where(static line => !line.StartsWith('#'))
            .Select(static line => line.Split('=', 2, StringSplitOptions.TrimEntries))
            .Where(static parts => parts.Length == 2)
            .ToDictionary(static parts => parts[0], static parts => parts[1]);

    private static string Marks(string text) => string.Join(' ', Mark().Matches(text).Select(static match => match.Value).Distinct().Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\{\d[^}]*\}|</?[a-zA-Z#][^>]*>")]
    private static partial Regex Mark();
}
