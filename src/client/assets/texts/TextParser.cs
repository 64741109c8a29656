/*
 * Converts between text files and dictionaries: Parse adds a file's entries to the caller's
 * dictionary, as Language does for built-in texts, and ToString writes a dictionary back in the
 * same form.
 */
using System.Text;

namespace Snoutkin.Client;

/// <summary>Text files with a line "key = words" for each text.</summary>
public static class TextParser
{
    public static readonly char[] newlineCharacters = ['\r', '\n'];

    /// <summary>How a value writes a line break.</summary>
    public const string newlineString = "\\n";

    private const string LineBreak = "\n";

    /// <param name="deleteComments">Values end at their first "//".</param>
    public static void Parse(string text, Dictionary<string, string> dictionary, bool deleteComments = false)
    {
        // Splitting at both characters cuts "\r\n" twice; the empty piece between them is dropped.
        foreach (string line in text.Split(newlineCharacters, StringSplitOptions.RemoveEmptyEntries))
        {
            // Only the first sign separates, so "a = b = c" gives the key "a" and the value "b =
            // c".
            int at = line.IndexOf('=');
            if (at < 0)
                continue;
            string key = line[..at].Trim(), value = line[(at + 1)..];
            if (deleteComments && value.IndexOf("//", StringComparison.Ordinal) is var comment and >= 0)
                value = value[..comment];
            // The later value wins. Entries the caller already had count as repeated too, which is
            // why Language parses each language into a fresh dictionary before merging.
            if (dictionary.ContainsKey(key))
                Debug.LogError("Repeated key: " + key);
            dictionary[key] = value.Trim().Replace(newlineString, LineBreak);
        }
    }

    public static void ToString(Dictionary<string, string> dictionary, out string text, bool deleteComments = false)
    {
        var lines = new StringBuilder();
        // Line breaks are escaped again because Parse takes each physical line as an entry of its
        // own.
        foreach (var (key, value) in dictionary)
            lines.Append(key).Append(" = ").Append(value.Replace(LineBreak, newlineString)).Append('\n');
        text = lines.ToString();
    }
}
