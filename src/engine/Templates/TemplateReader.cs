/*
 * Turns an XML element tree into a Template and gathers the faults on the way instead of stopping
 * at the first. ReadNode handles one element and calls itself for the children: it finds the
 * component, reads attributes and text, then takes each child as a list entry or a node. Once the
 * tree is complete, CheckChildren tests the paths that components need. Guard turns a
 * FormatException from parsing into an entry in Problems, so whoever calls ReadTemplate must look
 * at Problems before using the result.
 */
using System.Reflection;
using System.Xml.Linq;

namespace Snoutkin.Engine;

/// <summary>
/// Reads the elements of a template. An element is a node with the component of its name ("Node" alone has none).
/// Attributes place the node or set members of the component; "Popup.type" adds a Popup to the same node and sets its type.
/// Text between the tags is the member "Content". An element named like a list of the component adds an entry to it.
/// </summary>
internal sealed class TemplateReader(string file, Func<Type, string, Asset?> find)
{
    private static readonly Dictionary<string, string> ShortNames = new() { ["src"] = "Sprite" };

    public List<SourceProblem> Problems { get; } = [];

    /// <summary>
    /// Also called for inner templates, whose paths are therefore checked against their own root,
    /// while their faults land in the same Problems.
    /// </summary>
    public Template ReadTemplate(string name, XElement root)
    {
        var node = ReadNode(root);
        // Paths lead to nodes below the component's own, and these are read after its attributes,
        // so checking has to wait for the whole tree.
        CheckChildren(node);
        return new Template(name, node);
    }

    private TemplateNode ReadNode(XElement element)
    {
        string kind = element.Name.LocalName;
        // Without a name attribute the node takes the element's name, and that is what paths must
        // then use.
        var node = new TemplateNode((string?)element.Attribute("name") ?? kind, SourcePlace.Line(element));
        if (kind == "Template")
        {
            ReadInner(node, element);
            return node;
        }
        TemplateComponent? main = null;
        // An unknown component has been reported by now. Its attributes and children are skipped,
        // since each would only add faults that follow from the first.
        if (kind != "Node" && (main = ReadComponent(node, element, kind, withCompanions: true)) == null)
            return node;
        // Each attribute is guarded alone, so one bad value does not hide faults in the others.
        foreach (var attribute in element.Attributes())
            Guard(element, attribute.Name.LocalName, () => ReadAttribute(node, main, element, attribute.Name.LocalName, attribute.Value));
        // Joins only the element's own text, around its children: "Hi <Icon/> there" gives "Hi
        // there" with two spaces. The trim drops indentation, so an element with nothing but
        // children sets no Content.
        string text = string.Concat(element.Nodes().OfType<XText>().Select(t => t.Value)).Trim();
        if (text.Length > 0)
            Guard(element, "text", () => ReadAttribute(node, main, element, "Content", text));
        foreach (var child in element.Elements())
        {
            if (FindList(node, child.Name.LocalName) is var (owner, list) && list != null)
                ReadEntry(owner!, list, child);
            else
                node.Children.Add(ReadNode(child));
        }
        // Must stay behind the attributes and children: ReadAttribute relies on companions
        // standing just before the main component, and sorting can break that.
        SortByCreation(node.Components);
        return node;
    }

    private void ReadInner(TemplateNode node, XElement element)
    {
        // The node only holds the inner template, so it starts switched off in every copy.
        node.IsActive = false;
        var inner = element.Elements().ToList();
        if (inner.Count == 1)
            node.Inner = ReadTemplate(node.Name, inner[0]);
        else
            Problem(element, "a Template holds exactly one element");
    }

    private TemplateComponent? ReadComponent(TemplateNode node, XElement element, string name, bool withCompanions = false)
    {
        if (ComponentTypes.Find(name) is not { } type)
        {
            Problem(element, $"there is no component {name}");
            return null;
        }
        // Copies are made with Activator.CreateInstance, which needs a public constructor without
        // parameters.
        if (type.GetConstructor(Type.EmptyTypes) == null)
        {
            Problem(element, $"{name} cannot be made by a template");
            return null;
        }
        // Runs for the element's own component only; one brought in by "add" or a dotted name
        // comes alone.
        if (withCompanions)
            foreach (var companion in type.GetCustomAttribute<WithAttribute>()?.Components ?? [])
                node.Components.Add(new TemplateComponent(companion));
        var component = new TemplateComponent(type);
        node.Components.Add(component);
        return component;
    }

    private void ReadAttribute(TemplateNode node, TemplateComponent? main, XElement element, string name, string value)
    {
        switch (name)
        {
            case "name":
                return;
            case "active":
                node.IsActive = (bool)TemplateValues.Parse(typeof(bool), value, find)!;
                return;
            case "alpha":
                node.Alpha = TemplateValues.Number(value);
                return;
            case "add":
                // ReadComponent reports an unknown name itself, so the remaining names are still
                // added.
                foreach (string added in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                    ReadComponent(node, element, added);
                return;
        }
        if (NodePlace.Names.Contains(name))
        {
            node.Place.Set(name, value);
            return;
        }
        int dot = name.IndexOf('.');
        if (dot > 0)
        {
            string owner = name[..dot];
            // The first dotted attribute adds the component and later ones find it, so
            // "Popup.type" and another "Popup." attribute set the same Popup. If it cannot be
            // added, the fault is already reported and the value is dropped.
            var component = node.Components.Find(c => c.Type.Name == owner) ?? ReadComponent(node, element, owner);
            if (component != null)
                SetMember(node, component, Members.Find(component.Type, name[(dot + 1)..]), value);
            return;
        }
        // Companions of the main component stand before it.
        int own = main == null ? -1 : node.Components.IndexOf(main);
        // Asks the main component first, then its companions backwards. Components from "add" or
        // dotted names stand after it and are never asked; a plain Node starts at -1 and skips the
        // loop.
        for (int i = own; i >= 0; i--)
        {
            var type = node.Components[i].Type;
            // The short name is tried only where the component has no member called that itself.
            if ((Members.Find(type, name) ?? (ShortNames.TryGetValue(name, out string? full) ? Members.Find(type, full) : null)) is not { } member)
                continue;
            SetMember(node, node.Components[i], member, value);
            return;
        }
        throw new FormatException(main == null ? "a Node has no such attribute" : $"{main.Type.Name} has no such attribute");
    }

    private void SetMember(TemplateNode node, TemplateComponent component, Member? member, string value)
    {
        // Also catches null, which is what Members.Find gives for an unknown name.
        if (member is not { CanSet: true })
            throw new FormatException($"{component.Type.Name} has no such attribute");
        // The target exists only once a copy is made, so the path is kept as text; CheckChildren
        // makes sure that it leads somewhere.
        if (TemplateValues.IsLink(member.Type, value))
        {
            component.Links.Add((member, value));
            return;
        }
        object? parsed = TemplateValues.Parse(member.Type, value, find);
        component.Values.Add((member, parsed));
        // The first sprite set on the node gives its native size; later ones leave it.
        if (parsed is Sprite sprite)
            node.Place.NativeSize ??= sprite.Size;
    }

    private static (TemplateComponent?, Member?) FindList(TemplateNode node, string name)
    {
        // Component names win: an element that names both a component and a list becomes a child
        // node.
        if (ComponentTypes.Find(name) == null)
            foreach (var component in node.Components)
                if (Members.Find(component.Type, name) is { EntryType: not null } list)
                    return (component, list);
        return (null, null);
    }

    /// <summary>
    /// Attributes set members of the entry's class, not of the component. Links in them still start
    /// at the component's node.
    /// </summary>
    private void ReadEntry(TemplateComponent owner, Member list, XElement element)
    {
        var entry = new TemplateEntry(list, []);
        foreach (var attribute in element.Attributes())
            Guard(element, attribute.Name.LocalName, () =>
            {
                var member = Members.Find(list.EntryType!, attribute.Name.LocalName);
                if (member is not { CanSet: true })
                    throw new FormatException($"{list.EntryType!.Name} has no such attribute");
                if (TemplateValues.IsLink(member.Type, attribute.Value))
                    entry.Links.Add((member, attribute.Value));
                else
                    entry.Values.Add((member, TemplateValues.Parse(member.Type, attribute.Value, find)));
            });
        owner.Entries.Add(entry);
    }

    private static void SortByCreation(List<TemplateComponent> components)
    {
        if (components.Count < 2)
            return;
        // OrderBy is stable, so equal numbers keep their written order: 0, -1, 0 becomes the
        // second, the first, the third.
        var sorted = components.OrderBy(c => c.Type.GetCustomAttribute<CreationOrderAttribute>()?.Order ?? 0).ToList();
        components.Clear();
        components.AddRange(sorted);
    }

    /// <summary>Every node that a class names in its fields, or an attribute in a path, has to be there.</summary>
    private void CheckChildren(TemplateNode node)
    {
        foreach (var component in node.Components)
        {
            foreach (var child in ChildFields(component))
                if (!child.IsOptional && node.Find(child.Path)?.Offers(child.Field.FieldType) != true)
                    Problems.Add(new SourceProblem(file, node.Line, $"{component.Type.Name} needs a {child.Field.FieldType.Name} at \"{child.Path}\" ({child.Field.Name})"));
            foreach (var (member, path) in component.Links.Concat(component.Entries.SelectMany(static e => e.Links)))
                if (node.Find(path)?.Offers(member.Type) != true)
                    Problems.Add(new SourceProblem(file, node.Line, $"{member.Name}: there is no {member.Type.Name} at \"{path}\""));
        }
        foreach (var child in node.Children)
            CheckChildren(child);
    }

    private static ChildField[] ChildFields(TemplateComponent component) => ChildField.Of(component.Type);

    private void Guard(XElement element, string what, Action read)
    {
        // Only a FormatException counts as a fault of the writer; other exceptions pass through
        // and end the reading.
        try
        {
            read();
        }
        catch (FormatException e)
        {
            Problem(element, $"{what}: {e.Message}");
        }
    }

    /// <summary>
    /// Takes the place annotated on the element if it has one, so a fault inside a block names the
    /// block's file and its user.
    /// </summary>
    private void Problem(XElement element, string reason) =>
        Problems.Add(SourcePlace.Of(element, file).Problem($"<{element.Name.LocalName}> {reason}"));
}
