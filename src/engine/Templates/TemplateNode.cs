namespace Snoutkin.Engine;

/// <summary>One element of a template, ready to be made any number of times.</summary>
internal sealed class TemplateNode(string name, int line)
{
    public string Name => name;
    public int Line => line;
    public bool IsActive { get; set; } = true;
    public float? Alpha { get; set; }
    public NodePlace Place { get; } = new();
    public List<TemplateComponent> Components { get; } = [];
    public List<TemplateNode> Children { get; } = [];

    /// <summary>Set for an inner template: its tree is not part of the copies.</summary>
    public Template? Inner { get; set; }

    public TemplateNode? Find(string path)
    {
        var node = this;
        foreach (string part in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            node = node.Children.Find(c => c.Name == part);
            if (node == null)
                return null;
        }
        return node;
    }

    public bool Offers(Type type) => type == typeof(Node)
        || (type == typeof(Template) ? Inner != null : Components.Exists(c => type.IsAssignableFrom(c.Type)));

    public Node Create(List<TemplateLink> links)
    {
        var node = new Node(name);
        Place.Apply(node);
        if (!IsActive)
            node.SetActive(false);
        if (Inner != null)
        {
            node.Add(new InnerTemplate { Template = Inner });
            return node;
        }
        foreach (var component in Components)
            component.AddTo(node, links);
        if (Alpha is { } alpha)
            node.GetOrAdd<Group>().Alpha = alpha;
        foreach (var child in Children)
            child.Create(links).SetParent(node);
        return node;
    }
}

/// <summary>A component of a template's node with the values of its members.</summary>
internal sealed class TemplateComponent(Type type)
{
    public Type Type => type;
    public List<(Member Member, object? Value)> Values { get; } = [];

    /// <summary>Members that point to nodes or components of the same copy, by path.</summary>
    public List<(Member Member, string Path)> Links { get; } = [];
    public List<TemplateEntry> Entries { get; } = [];

    public void AddTo(Node node, List<TemplateLink> links)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        node.Add(component);
        foreach (var (member, value) in Values)
            member.Set(component, TemplateValues.ForCopy(value));
        foreach (var entry in Entries)
            entry.AddTo(component, links);
        foreach (var (member, path) in Links)
            links.Add(new TemplateLink(component, node, member, path));
    }
}

/// <summary>An entry of a component's list, with values for its members.</summary>
internal sealed record TemplateEntry(Member List, List<(Member Member, object? Value)> Values)
{
    /// <summary>Members that point to something below the component's node.</summary>
    public List<(Member Member, string Path)> Links { get; } = [];

    public void AddTo(Component owner, List<TemplateLink> links)
    {
        object entry = Activator.CreateInstance(List.EntryType!, nonPublic: true)!;
        foreach (var (member, value) in Values)
            member.Set(entry, TemplateValues.ForCopy(value));
        foreach (var (member, path) in Links)
            links.Add(new TemplateLink(entry, owner.Node, member, path));
        List.ListOf(owner).Add(entry);
    }
}

/// <summary>A member that gets a node or component of its copy once all of it stands.</summary>
internal readonly record struct TemplateLink(object Target, Node From, Member Member, string Path);
