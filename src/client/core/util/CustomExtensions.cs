/*
 * Small helpers shared by the features: extension methods for texts, lists, enums and components,
 * a dictionary with two keys, and the names of the collecting features. They keep no state of
 * their own; only the dictionary changes itself when it is read.
 */
namespace Snoutkin.Client;

public static partial class CustomExtensions
{
    /// <summary>Some languages make a dotless letter of a capital I.</summary>
    public static string ToLowerIgnoreLocation(this string s) => s.ToLower().Replace('ı', 'i');

    public static bool EqualsAny(this string text, params ReadOnlySpan<string> values) => values.Contains(text);

    /// <summary>
    /// Cuts a list into runs of oneGroupCount, the last one shorter: five items by two give groups
    /// of 2, 2 and 1. For a list with items the count must be at least 1, since the loop advances
    /// by it.
    /// </summary>
    public static List<List<T>> SplitList<T>(this List<T> list, int oneGroupCount)
    {
        // Here the result holds the caller's own list, while the groups below are new lists.
        if (oneGroupCount >= list.Count)
            return [list];
        var groups = new List<List<T>>();
        for (int at = 0; at < list.Count; at += oneGroupCount)
            groups.Add(list.GetRange(at, Math.Min(oneGroupCount, list.Count - at)));
        return groups;
    }

    public static int ToInt<T>(this T enumeration) where T : struct, Enum => Convert.ToInt32(enumeration);

    public static T GetComponentWithAdd<T>(this Node node) where T : Component, new() => node.GetOrAdd<T>();
    public static T GetComponentWithAdd<T>(this Component component) where T : Component, new() => component.Node.GetOrAdd<T>();
}

public static class EnumExtension
{
    public static int EnumCounter<T>(this IEnumerable<T> container) => container.Count();
}

/// <summary>A map with two keys, the first of which gives an inner map.</summary>
public sealed class MultiKeyDictionary<T1, T2, T3> : Dictionary<T1, Dictionary<T2, T3>> where T1 : notnull where T2 : notnull
{
    /// <summary>
    /// Reading an unknown first key stores an empty inner map, so map[a][b] = value works without
    /// preparation. Afterwards the one-key ContainsKey(a) is true even if nothing was put in.
    /// </summary>
    public new Dictionary<T2, T3> this[T1 key1]
    {
        get
        {
            if (!TryGetValue(key1, out var inner))
                base[key1] = inner = [];
            return inner;
        }
    }

    /// <summary>
    /// Goes through TryGetValue and not the indexer, so that asking adds no inner map.
    /// </summary>
    public bool ContainsKey(T1 key1, T2 key2) => TryGetValue(key1, out var inner) && inner.ContainsKey(key2);
}

/// <summary>What the features that collect items call themselves in requests and tables.</summary>
public static class ModNameEnum
{
    public const string Fruit = "fruit";
    public const string Mining = "mining";
    public const string Puzzle = "puzzle";
}
