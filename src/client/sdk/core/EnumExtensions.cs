/*
 * Gives enum values the text people read, found by reflection once per value and then kept for
 * later calls.
 */
using System.Collections.Concurrent;
using System.ComponentModel;
using System.Reflection;

namespace Snoutkin.Client;

public static class EnumExtensions
{
    /// <summary>
    /// Keys compare by enum type as well as number, so equal numbers of two enums don't clash.
    /// </summary>
    private static readonly ConcurrentDictionary<Enum, string> Known = new();

    public static string GetName(this Enum val) => val.ToString();

    /// <summary>What people read for a value: its description, else its name.</summary>
    public static string GetDescription(this Enum val) => Known.GetOrAdd(val, static v =>
        v.GetType().GetField(v.GetName())?.GetCustomAttribute<DescriptionAttribute>()?.Description ?? v.GetName());

    /// <summary>
    /// An enum with two names for one number makes ToDictionary throw on the repeated key.
    /// </summary>
    public static Dictionary<T, string> GetDescriptions<T>() where T : struct, Enum => Enum.GetValues<T>().ToDictionary(static val => val, static val => val.GetDescription());
}
