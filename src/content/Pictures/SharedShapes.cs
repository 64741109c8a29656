/*
 * Makes a picture complete by copying in the shapes it refers to by id. Complete walks the
 * picture's elements, asks UsedBy for the ids in their attributes, lets Find look them up and then
 * walks the copies too, since a shape may use others. Lookups go through one dictionary per file,
 * and the first file that has the id wins.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>Gradients and figures that picture files use by id without repeating them.</summary>
internal sealed partial class SharedShapes
{
    /// <summary>
    /// In order of precedence: After puts its files in front, so theirs hide figures of the same
    /// id.
    /// </summary>
    private readonly Dictionary<string, XElement>[] _shapes;

    public SharedShapes(params XElement[] files) => _shapes = [.. files.Select(ById)];
    private SharedShapes(Dictionary<string, XElement>[] shapes) => _shapes = shapes;

    /// <summary>The same, behind the figures of other files.</summary>
    public SharedShapes After(params XElement[] files) => new([.. files.Select(ById), .. _shapes]);

    public static Dictionary<string, XElement> ById(XElement root)
    {
        var found = new Dictionary<string, XElement>();
        // The root's own id is left out, and of two equal ids the first in the document counts.
        foreach (var element in root.Descendants())
            if (element.Attribute("id") is { } id)
                found.TryAdd(id.Value, element);
        return found;
    }

    /// <summary>
    /// Adds to a picture what it uses and does not have: from its own file first, then from the shared ones.
    /// </summary>
    /// <returns>An id that is nowhere.</returns>
    public string? Complete(XElement picture, Dictionary<string, XElement>? ownFile)
    {
        var present = ById(picture).Keys.ToHashSet();
        // In the picture's own namespace, as an SVG reader would not know a defs element without
        // it.
        var defs = new XElement(picture.Name.Namespace + "defs");
        var waiting = new Queue<XElement>(picture.DescendantsAndSelf());
        while (waiting.TryDequeue(out var element))
        {
            foreach (string id in UsedBy(element))
            {
                // Adding also marks the id as dealt with, so each is looked up once and shapes
                // that refer to each other in a circle come to an end.
                if (!present.Add(id))
                    continue;
                // The picture is still unchanged at this point, since the shapes are attached only
                // at the end.
                if (Find(id, ownFile) is not { } shape)
                    return id;
                var copy = new XElement(shape);
                // Ids inside the copy are now present as well: a gradient within a copied group is
                // not added a second time.
                present.UnionWith(ById(copy).Keys);
                defs.Add(copy);
                foreach (var part in copy.DescendantsAndSelf())
                    waiting.Enqueue(part);
            }
        }
        if (defs.HasElements)
            picture.AddFirst(defs);
        return null;
    }

    private XElement? Find(string id, Dictionary<string, XElement>? ownFile)
    {
        if (ownFile != null && ownFile.TryGetValue(id, out var own))
            return own;
        foreach (var file in _shapes)
            if (file.TryGetValue(id, out var shape))
                return shape;
        return null;
    }

    private static IEnumerable<string> UsedBy(XElement element)
    {
        foreach (var attribute in element.Attributes())
        {
            // The local name covers both href and xlink:href. An address without # points outside
            // the document and is passed over.
            if (attribute.Name.LocalName == "href")
            {
                if (attribute.Value.StartsWith('#'))
                    yield return attribute.Value[1..];
            }
            else if (attribute.Value.Contains("url(", StringComparison.Ordinal))
            {
                foreach (Match match in Reference().Matches(attribute.Value))
                    yield return match.Groups[1].Value;
            }
        }
    }

    /// <summary>
    /// Takes the id up to a quote, a space or the bracket: url('#glow') gives "glow".
    /// </summary>
    [GeneratedRegex(@"url\(\s*['""]?#([^)'""\s]+)")]
    private static partial Regex Reference();
}
