/*
 * Builds the text of a property list from nested dictionaries and reads one level of it back:
 * Element picks an XML node by the type of each value and calls itself for dictionaries inside,
 * while Entries pairs names with the nodes that hold their values.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>The XML form in which Macs keep lists of names and values.</summary>
internal static class PropertyList
{
    public static string Write(Dictionary<string, object> entries) =>
        $"<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n{new XElement("plist", new XAttribute("version", "1.0"), Element(entries))}\n";

    public static XElement Element(object value) => value switch
    {
        true => new XElement("true"),
        double number => new XElement("real", number.ToString(CultureInfo.InvariantCulture)),
        byte[] data => new XElement("data", Convert.ToBase64String(data)),
        Dictionary<string, object> entries => new XElement("dict", entries.Select(e => new[] { new XElement("key", e.Key), Element(e.Value) })),
        _ => new XElement("string", value),
    };

    /// <summary>
    /// A value is whatever node stands right behind its key. A name that occurs twice throws.
    /// </summary>
    public static Dictionary<string, XElement> Entries(XElement dict) =>
        dict.Elements("key").ToDictionary(key => key.Value, key => (XElement)key.NextNode!);
}
