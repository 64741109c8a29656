/*
 * Indents JSON in one pass over its characters, without parsing it. FormatJson tracks the nesting
 * level and whether it is inside a string, and BreakLine starts each new line. The input is not
 * checked, and white space already in it stays.
 */
using System.Text;

namespace Snoutkin.Client;

/// <summary>Breaks compact JSON into lines for the log.</summary>
public static class JsonPrettyPrinter
{
    private const string INDENT_STRING = "    ";

    public static bool enabled = true;

    public static string FormatJson(string str)
    {
        if (!enabled)
            return str;
        var text = new StringBuilder(str.Length * 2);
        int level = 0;
        bool inString = false;
        for (int i = 0; i < str.Length; i++)
        {
            char c = str[i];
            // The flag flips before the test below, but a quote is no structural character and is
            // copied either way.
            if (c == '"' && !IsEscaped(str, i))
                inString = !inString;
            if (inString || c is not ('{' or '[' or '}' or ']' or ',' or ':'))
            {
                text.Append(c);
                continue;
            }
            // A closing bracket goes on its own line, one level further out, so the break comes
            // before it.
            if (c is '}' or ']')
                BreakLine(text, --level);
            text.Append(c);
            if (c is '{' or '[')
                BreakLine(text, ++level);
            else if (c == ',')
                BreakLine(text, level);
            else if (c == ':')
                text.Append(' ');
        }
        return text.ToString();
    }

    /// <summary>
    /// A quote is escaped after an odd number of backslashes: \" stays inside the string, while in
    /// \\" the backslashes pair up and the quote ends it.
    /// </summary>
    private static bool IsEscaped(string str, int at)
    {
        int backslashes = 0;
        while (at - backslashes > 0 && str[at - backslashes - 1] == '\\')
            backslashes++;
        return backslashes % 2 == 1;
    }

    private static void BreakLine(StringBuilder text, int level)
    {
        text.AppendLine();
        // Surplus closing brackets make the level negative, which Range would reject with an
        // exception.
        Enumerable.Range(0, Math.Max(0, level)).ForEach(_ => text.Append(INDENT_STRING));
    }
}

public static class Extensions
{
    public static void ForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var element in sequence)
            action(element);
    }
}
