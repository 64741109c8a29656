namespace Snoutkin.Engine;

/// <summary>Templates may set this field or property although it is not public.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FromTemplateAttribute : Attribute;

/// <summary>
/// Other components that stand on the same node, before this one, when a template has an element of its name ("add" adds it
/// alone). Attributes that this one does not know go to them.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class WithAttribute(params Type[] components) : Attribute
{
    public IReadOnlyList<Type> Components => components;
}

/// <summary>Components of one node come to life in the order of this number (0 without it), then as written.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CreationOrderAttribute(int order) : Attribute
{
    public int Order => order;
}

/// <summary>
/// Filled with a node, component or inner template below the own node, found by its path, before the component comes to
/// life. A template without it fails when it is loaded, unless it is optional. No path means the own node.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ChildAttribute(string path = "") : Attribute
{
    public string Path => path;
    public bool Optional { get; init; }
}
