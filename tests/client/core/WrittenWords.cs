/*
 * Loads the localization files that lie beside the test program and builds a function that
 * recognises English on a screen in another language. Of reads one language into a dictionary, and
 * EnglishIn compares two of them and turns the English texts that differ into patterns.
 */
using System.Text.RegularExpressions;

namespace Snoutkin.Client.Tests;

/// <summary>The texts that come with the program, as they were written.</summary>
public static partial class WrittenWords
{
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "BuiltIn", "Localization");

    /// <summary>
    /// Splits at the first equals sign only, so a text may contain more of them. Lines without one
    /// are dropped, and a key that occurs twice in a language throws.
    /// </summary>
    public static Dictionary<string, string> Of(string language) =>
        Directory.EnumerateFiles(Path.Combine(Folder, language), "*.txt", SearchOption.AllDirectories)
            .SelectMany(File.ReadLines)
            .Where(static line => !line.StartsWith('#'))
            .Select(static line => line.Split('=', 2, StringSplitOptions.TrimEntries))
            .Where(static parts => parts.Length == 2)
            .ToDictionary(static parts => parts[0], static parts => parts[1]);

    /// <summary>Finds the keys of English texts on a screen that should speak another language.</summary>
    public static Func<string, string?> EnglishIn(string language)
    {
        var own = Of(language);
        // Texts without three Latin letters in a row outside their placeholders are left out, as a
        // pattern like ".+/.+" would match far too much. "Level {0}" becomes "Level .+" and finds
        // "Level 7".
        var foreign = Of("English").Where(pair => own.TryGetValue(pair.Key, out string? text) && text != pair.Value && Letters().IsMatch(Place().Replace(pair.Value, "")))
            .Select(static pair => (pair.Key, Pattern: new Regex($"^{string.Join(".+", Place().Split(pair.Value.Replace("\\n", "\n")).Select(Regex.Escape))}$", RegexOptions.IgnoreCase | RegexOptions.Singleline)))
            .ToList();
        var said = new HashSet<string>(own.Values, StringComparer.OrdinalIgnoreCase);
        // Wording that the language itself uses is no finding. Without a match, Find returns the
        // default pair, whose key is null.
        return text => said.Contains(text) ? null : foreign.Find(one => one.Pattern.IsMatch(text)).Key;
    }

    [GeneratedRegex(@"\{\w[^}]*\}")]
    private static partial Regex Place();

    [GeneratedRegex("[A-Za-z]{3}")]
    private static partial Regex Letters();
}
