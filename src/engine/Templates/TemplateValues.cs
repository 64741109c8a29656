/*
 * Converts attribute text to the type of a member, for the reader while it loads and for each copy
 * when lists must not be shared. Parse picks the conversion by type and calls itself for nullable
 * values and list entries; types it does not know are tried through their own Parse method. IsLink
 * has to be asked first, because nodes and components have no value until a copy exists. Faulty
 * text ends in a FormatException, which the reader reports with its place.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Snoutkin.Engine;

/// <summary>Turns the text of an attribute into the value that a member takes. Throws a <see cref="FormatException"/> with the reason.</summary>
internal static class TemplateValues
{
    /// <summary>
    /// Holds null for types without a Parse method too, so the search by reflection is not repeated
    /// for them.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, MethodInfo?> ParseMethods = [];

    /// <summary>Whether the value is a node or something on it, known only when a copy of the template is made.</summary>
    public static bool IsLink(Type type, string text) =>
        type == typeof(Node) || type.IsSubclassOf(typeof(Component)) || (type == typeof(Template) && !text.Contains('/'));

    /// <param name="find">Answers an asset path; throws when there is no such asset.</param>
    public static object? Parse(Type type, string text, Func<Type, string, Asset?> find)
    {
        // Comes before the trim, so strings keep their outer spaces; a written backslash and n
        // become a line break.
        if (type == typeof(string))
            return text.Replace("\\n", "\n");
        text = text.Trim();
        // Empty text means null here, while a plain number refuses it.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return text.Length == 0 ? null : Parse(inner, text, find);
        if (type.IsSubclassOf(typeof(Asset)))
            return text.Length == 0 ? null : find(type, text);
        if (type.IsEnum)
            return Enum.TryParse(type, text, true, out object? value) ? value : throw new FormatException($"\"{text}\" is none of {string.Join(", ", Enum.GetNames(type))}");
        if (type == typeof(bool))
            return text switch { "true" => true, "false" => false, _ => throw new FormatException($"\"{text}\" is neither true nor false") };
        if (type == typeof(int))
            return int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : throw NoNumber(text);
        if (type == typeof(long))
            return long.TryParse(text, CultureInfo.InvariantCulture, out long number) ? number : throw NoNumber(text);
        if (type == typeof(float))
            return Number(text);
        if (type == typeof(double))
            return (double)Number(text);
        if (type == typeof(Vec2))
            return Point(text);
        if (type == typeof(Curve))
            return ParseCurve(text);
        // Stands before the search for a Parse method, so arrays and lists are read entry by
        // entry.
        if (EntryType(type) is { } entry)
            return List(type, entry, text, find);
        if (ParseMethods.GetOrAdd(type, static t => t.GetMethod("Parse", [typeof(string)])) is { } parse)
            return CallParse(parse, text);
        throw new FormatException($"a {type.Name} cannot be written in a template");
    }

    private static Type? EntryType(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    private static object List(Type type, Type entry, string text, Func<Type, string, Asset?> find)
    {
        // Empty text gives an empty list, not one with an empty entry. "0 0, 1 2" as a List<Vec2>
        // gives two points, since commas part entries and spaces part numbers.
        var parts = text.Length == 0 ? [] : text.Split(',');
        // The array has the exact entry type, which the List<T> constructor needs to copy from it.
        var values = Array.CreateInstance(entry, parts.Length);
        for (int i = 0; i < parts.Length; i++)
            values.SetValue(Parse(entry, parts[i], find), i);
        return type.IsArray ? values : Activator.CreateInstance(type, values)!;
    }

    private static object? CallParse(MethodInfo parse, string text)
    {
        try
        {
            return parse.Invoke(null, [text]);
        }
        catch (TargetInvocationException e) when (e.InnerException != null)
        {
            // Reflection wraps what the method throws. Its message is passed on as a
            // FormatException, the only kind that the reader turns into a reported fault.
            throw new FormatException(e.InnerException.Message);
        }
    }

    /// <summary>Points of a curve as "time value", with commas between them.</summary>
    private static Curve ParseCurve(string text) =>
        Curve.Through([.. text.Split(',').Select(p => Point(p)).Select(p => (p.X, p.Y))]);

    /// <summary>
    /// A lone number is converted by Vec2 itself; none, or more than two, are refused.
    /// </summary>
    public static Vec2 Point(string text) => Numbers(text) switch
    {
        [var both] => both,
        [var x, var y] => (x, y),
        _ => throw new FormatException($"\"{text}\" is not two numbers"),
    };

    /// <summary>
    /// Repeated spaces count as one, and empty text gives an empty array, so callers have to check
    /// the count.
    /// </summary>
    public static float[] Numbers(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(Number)];

    /// <summary>
    /// The invariant culture reads "0.5" alike on every machine and refuses "1,5". "NaN" and
    /// "Infinity" parse as floats, so IsFinite has to keep them out of positions and sizes.
    /// </summary>
    public static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : throw NoNumber(text);

    private static FormatException NoNumber(string text) => new($"\"{text}\" is no number");

    /// <summary>Whether two values of a list share objects between copies of a template: each copy needs its own list.</summary>
    public static object? ForCopy(object? value) => value is IList list and not Array ? Activator.CreateInstance(list.GetType(), list) : value;
}
