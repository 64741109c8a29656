/*
 * Turns an SVG file into the pictures to bake. ReadXml parses it with line numbers, Read decides
 * whether it is one picture or an atlas of groups, and Make checks the view box, adds the shapes
 * that are used from elsewhere and converts the measures. Each picture ends as an SVG that stands
 * alone. Bad input is reported as a ContentException with the file and line.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>One picture to bake: a complete SVG and its measures.</summary>
internal sealed record Picture(string AssetPath, string Svg, float Width, float Height, float Unit, Border Border, Vec2 Pivot)
{
    public const float PixelsPerUnit = 2;

    /// <summary>Of a sheet whose pictures belong to its folder, as if each had a file of its own.</summary>
    private const string Beside = "beside";

    /// <summary>Size in canvas units.</summary>
    public Vec2 Size => (Width / Unit, Height / Unit);

    /// <summary>Even, so that the half-size page has whole pixels too.</summary>
    public int PixelWidth => Even(Size.X);
    public int PixelHeight => Even(Size.Y);

    /// <summary>
    /// Rounds up to an even number, at least 2: 10.5 units give 11 pairs, so 22 pixels. The .001
    /// absorbs float error, so that 10.0001 units still give 20 and not 22.
    /// </summary>
    private static int Even(float units) => Math.Max(2, (int)MathF.Ceiling(units * PixelsPerUnit / 2 - .001f) * 2);

    /// <summary>Reads the pictures of a file: one, or one for each group of an atlas.</summary>
    public static List<Picture> Read(string file, string assetPath, XElement root, SharedShapes shared)
    {
        // A missing attribute, zero or a negative number counts as 1; text that is not one number
        // throws.
        float unit = Numbers(file, root, "data-unit", 1) is [var u] && u > 0 ? u : 1;
        string? atlas = (string?)root.Attribute("data-atlas");
        // The whole file is one picture. With a sheet "ui/icons", the path "ui/buttons/Play"
        // becomes "ui/icons/Play". Make changes the SVG it gets, hence the copy.
        if (atlas is not ("1" or Beside))
            return [Make(file, SheetOf(root) is { } sheet ? sheet + assetPath[assetPath.LastIndexOf('/')..] : assetPath, root, new XElement(root), (string?)root.Attribute("viewBox"), unit, null, shared)];
        // For "ui/icons/Sheet", a group "Play" becomes "ui/icons/Play" if beside, otherwise
        // "ui/icons/Sheet/Play".
        string folder = atlas == Beside ? assetPath[..assetPath.LastIndexOf('/')] : assetPath;
        var pictures = new List<Picture>();
        // Taken from the whole file, so that a group can use shapes that stand outside it or in
        // another group.
        var own = SharedShapes.ById(root);
        foreach (var group in root.Elements().Where(e => e.Attribute("data-box") != null))
        {
            string id = (string?)group.Attribute("id") ?? throw new ContentException(file, SourcePlace.Line(group), "a picture of an atlas needs an id");
            // The root's attributes come along, since a group inherits styles such as fill from
            // them.
            var alone = new XElement(root.Name, root.Attributes(), new XElement(group));
            pictures.Add(Make(file, $"{folder}/{id}", group, alone, (string?)group.Attribute("data-box"), unit, own, shared));
        }
        return pictures;
    }

    /// <summary>The sheet that a picture with a file of its own joins, by its path.</summary>
    public static string? SheetOf(XElement root) => (string?)root.Attribute("data-atlas") is { } atlas && atlas.Contains('/') ? atlas : null;

    private static Picture Make(string file, string assetPath, XElement source, XElement svg, string? viewBox, float unit,
        Dictionary<string, XElement>? own, SharedShapes shared)
    {
        int line = SourcePlace.Line(source);
        // A missing view box is read as empty text, which gives no numbers and so ends here too.
        if (Parse(viewBox ?? "") is not [var x, var y, var width, var height] || width <= 0 || height <= 0)
            throw new ContentException(file, line, $"\"{viewBox}\" is no view box");
        // This adds the shapes to svg itself and must come before the text is made below.
        if (shared.Complete(svg, own) is { } missing)
        {
            // Looks for the element that names the missing id. If only an added shape names it,
            // none is found and the picture's own line is reported.
            var by = source.DescendantsAndSelf().FirstOrDefault(e => e.Attributes().Any(a => a.Value.Contains($"#{missing}", StringComparison.Ordinal)));
            throw new ContentException(file, SourcePlace.Line(by ?? source), $"there is no \"{missing}\" in this file or the shared ones");
        }
        svg.SetAttributeValue("viewBox", FormattableString.Invariant($"{x} {y} {width} {height}"));
        svg.SetAttributeValue("width", width.ToString(CultureInfo.InvariantCulture));
        svg.SetAttributeValue("height", height.ToString(CultureInfo.InvariantCulture));
        // The border is given in the SVG's units and divided: 12 at a unit of 4 is 3 canvas units.
        // The pivot is taken as it stands.
        var border = Numbers(file, source, "data-border", 4);
        var pivot = Numbers(file, source, "data-pivot", 2);
        return new Picture(assetPath, svg.ToString(SaveOptions.DisableFormatting), width, height, unit,
            border.Length == 0 ? default : new Border(border[0] / unit, border[1] / unit, border[2] / unit, border[3] / unit),
            pivot.Length == 0 ? Vec2.Half : (pivot[0], pivot[1]));
    }

    /// <summary>
    /// Gives an empty array if the attribute is missing and throws on a wrong count, so callers may
    /// index the result once they know it is not empty.
    /// </summary>
    private static float[] Numbers(string file, XElement element, string name, int count)
    {
        if (element.Attribute(name) is not { } attribute)
            return [];
        return Parse(attribute.Value) is { } numbers && numbers.Length == count ? numbers
            : throw new ContentException(file, SourcePlace.Line(element), $"{name}: \"{attribute.Value}\" is not {count} number{(count > 1 ? "s" : "")}");
    }

    /// <summary>
    /// Null means that a part is no number; empty text gives an empty array instead.
    /// </summary>
    private static float[]? Parse(string text)
    {
        var parts = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }

    public static XElement ReadXml(string file, byte[] bytes)
    {
        try
        {
            using var stream = new MemoryStream(bytes);
            return XDocument.Load(stream, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentException(file, e.LineNumber, e.Message);
        }
    }
}
