using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>
/// Puts styles and building blocks in place, so that the game reads plain elements.
/// <c>&lt;Use block="Panel" title="…"&gt;</c> stands for the elements of Blocks/Panel.xml in Assets/Common ("Map/Sea": in
/// Assets/Map). The block's root names its parameters with their defaults ("?" must be given); "{title}" in it takes the
/// value, <c>if="{close}"</c> keeps an element only with a value, <c>&lt;Slot/&gt;</c> takes what stands inside Use.
/// Attributes of Use that are no parameters go to the block's first element.
/// </summary>
internal sealed partial class TemplateExpander
{
    public const string BlockRoot = "Block", StylesRoot = "Styles";
    private const int DeepestNesting = 20;

    private readonly Dictionary<string, (string File, XElement Root)> _blocks = [];
    private readonly Dictionary<(string Element, string Style), XElement> _styles = [];
    private readonly ConcurrentBag<SourceProblem> _problems = [];

    public IReadOnlyCollection<SourceProblem> Problems => _problems;

    public void AddBlock(string file, string assetPath, XElement root)
    {
        // Assets/Common/Blocks/Panel is "Common/Panel", and "Panel" for short.
        var parts = assetPath.Split('/');
        if (parts.Length < 3 || parts[^2] != "Blocks")
        {
            _problems.Add(new SourceProblem(file, SourcePlace.Line(root), "a block lies in a folder Blocks"));
            return;
        }
        string folder = string.Join('/', parts[1..^2]);
        _blocks[$"{folder}/{parts[^1]}"] = (file, root);
        if (folder == "Common")
            _blocks[parts[^1]] = (file, root);
    }

    public void AddStyles(string file, XElement root)
    {
        foreach (var style in root.Elements())
        {
            string name = (string?)style.Attribute("style") ?? "";
            style.AddAnnotation(SourcePlace.Of(style, file));
            if (!_styles.TryAdd((style.Name.LocalName, name), style))
                _problems.Add(SourcePlace.Of(style, file).Problem($"the style \"{name}\" is there twice"));
        }
    }

    public XElement Expand(string file, XElement root)
    {
        var expanded = Expand(root, new Scope(file, [])).ToList();
        if (expanded.Count == 1)
            return expanded[0];
        _problems.Add(new SourceProblem(file, SourcePlace.Line(root), "a template has one root element"));
        return new XElement("Node");
    }

    /// <summary>What holds around an element: its file, and inside a block the arguments, what its user puts into it, and who that is.</summary>
    private sealed record Scope(string File, Dictionary<string, string> Arguments, XElement? Inside = null, SourcePlace? User = null, int Depth = 0)
    {
        public SourcePlace PlaceOf(XElement element) => SourcePlace.Of(element, File, User);
    }

    private IEnumerable<XElement> Expand(XElement element, Scope scope)
    {
        string name = element.Name.LocalName;
        if (element.Attribute("if") is { } condition && !IsTrue(Fill(condition.Value, element, scope)))
            return [];
        if (name == "Slot")
            return SlotContent(element, scope.Inside);
        if (name == "Use")
            return ExpandUse(element, scope);
        var copy = new XElement(name);
        copy.AddAnnotation(scope.PlaceOf(element));
        foreach (var attribute in element.Attributes())
            if (attribute.Name != "if" && attribute.Name != "style")
                copy.SetAttributeValue(attribute.Name, Fill(attribute.Value, element, scope));
        if (element.Attribute("style") is { } style)
            ApplyStyles(copy, Fill(style.Value, element, scope), scope);
        foreach (var node in element.Nodes())
        {
            if (node is XElement child)
                copy.Add(Expand(child, scope));
            else if (node is XText text)
                copy.Add(new XText(Fill(text.Value, element, scope)));
        }
        return [copy];
    }

    private IEnumerable<XElement> ExpandUse(XElement element, Scope outer)
    {
        string name = Fill((string?)element.Attribute("block") ?? "", element, outer);
        if (!_blocks.TryGetValue(name, out var block))
        {
            Problem(element, outer, $"there is no block \"{name}\"");
            return [];
        }
        if (outer.Depth > DeepestNesting)
        {
            Problem(element, outer, $"the block \"{name}\" uses itself");
            return [];
        }
        var arguments = block.Root.Attributes().ToDictionary(a => a.Name.LocalName, a => a.Value);
        var forRoot = new List<(XName, string)>();
        foreach (var attribute in element.Attributes())
        {
            string value = Fill(attribute.Value, element, outer);
            if (arguments.ContainsKey(attribute.Name.LocalName))
                arguments[attribute.Name.LocalName] = value;
            else if (attribute.Name != "block" && attribute.Name != "if")
                forRoot.Add((attribute.Name, value));
        }
        foreach (var (parameter, value) in arguments)
            if (value == "?")
                Problem(element, outer, $"the block \"{name}\" needs \"{parameter}\"");
        // What stands inside belongs to the outer file and sees its arguments, not the block's.
        var inside = new XElement("Use");
        foreach (var child in element.Elements())
        {
            if (child.Name.LocalName == "In")
                inside.Add(new XElement("In", child.Attribute("slot"), child.Elements().SelectMany(c => Expand(c, outer))));
            else
                inside.Add(Expand(child, outer));
        }
        var scope = new Scope(block.File, arguments, inside, outer.User ?? outer.PlaceOf(element), outer.Depth + 1);
        var made = block.Root.Elements().SelectMany(e => Expand(e, scope)).ToList();
        if (made.Count > 0)
            foreach (var (attribute, value) in forRoot)
                made[0].SetAttributeValue(attribute, value);
        return made;
    }

    private static IEnumerable<XElement> SlotContent(XElement slot, XElement? use)
    {
        if (use == null)
            return [];
        string? name = (string?)slot.Attribute("name");
        var content = (name == null
            ? use.Elements().Where(e => e.Name.LocalName != "In")
            : use.Elements("In").Where(e => (string?)e.Attribute("slot") == name).SelectMany(e => e.Elements())).ToList();
        // Taken out of there, as an element that still has a place is copied, and the copy forgets where it was written.
        foreach (var element in content)
            element.Remove();
        return content;
    }

    /// <summary>Every kind of text takes the styles of texts.</summary>
    private static string KindOf(XElement element) => element.Name.LocalName.EndsWith("Text", StringComparison.Ordinal) ? "Text" : element.Name.LocalName;

    /// <summary>Several styles may be named; the first one that has an attribute gives it, and the element's own come before all.</summary>
    private void ApplyStyles(XElement element, string names, Scope scope)
    {
        foreach (string name in names.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!_styles.TryGetValue((KindOf(element), name), out var style))
            {
                Problem(element, scope, $"there is no style \"{name}\" for {element.Name.LocalName}");
                continue;
            }
            foreach (var attribute in style.Attributes())
                if (attribute.Name != "style" && attribute.Name != "base" && element.Attribute(attribute.Name) == null)
                    element.SetAttributeValue(attribute.Name, attribute.Value);
            if (style.Attribute("base") is { } more && more.Value != name)
                ApplyStyles(element, more.Value, scope);
        }
    }

    private string Fill(string text, XElement by, Scope scope) =>
        !text.Contains('{') || scope.Arguments.Count == 0 ? text : Parameter().Replace(text, match =>
        {
            if (scope.Arguments.TryGetValue(match.Groups[1].Value, out string? value))
                return value;
            Problem(by, scope, $"the block has no parameter \"{match.Groups[1].Value}\"");
            return "";
        });

    private static bool IsTrue(string text) => text.StartsWith('!') ? !IsTrue(text[1..]) : text.Trim() is not ("" or "false");

    private void Problem(XElement element, Scope scope, string reason) => _problems.Add(scope.PlaceOf(element).Problem(reason));

    [GeneratedRegex(@"\{([a-zA-Z]\w*)\}")]
    private static partial Regex Parameter();
}
