using System.Collections.Concurrent;
using System.Reflection;

namespace Snoutkin.Engine;

/// <summary>One field marked with <see cref="ChildAttribute"/>.</summary>
internal sealed record ChildField(FieldInfo Field, string Path, bool IsOptional)
{
    private static readonly ConcurrentDictionary<Type, ChildField[]> Known = [];

    public static ChildField[] Of(Type type) => Known.GetOrAdd(type, static t =>
    {
        var fields = new List<ChildField>();
        for (Type? at = t; at != null && at != typeof(Component); at = at.BaseType)
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (field.GetCustomAttribute<ChildAttribute>() is { } child)
                    fields.Add(new ChildField(field, child.Path, child.Optional));
        return [.. fields];
    });

    /// <summary>Fills the fields of a component from the nodes below it.</summary>
    public static void Bind(Component component)
    {
        if (component.AreChildrenBound)
            return;
        component.AreChildrenBound = true;
        foreach (var child in Of(component.GetType()))
        {
            object? found = NodeLinks.Find(component.Node, child.Path, child.Field.FieldType);
            if (found != null)
                child.Field.SetValue(component, found);
            else if (!child.IsOptional)
                throw new InvalidOperationException($"{component.Node} has no {child.Field.FieldType.Name} at \"{child.Path}\" for {component.GetType().Name}.{child.Field.Name}");
        }
    }
}

/// <summary>What a path in a template leads to: a node, a component on it, or the template that stands there.</summary>
internal static class NodeLinks
{
    public static object? Find(Node from, string path, Type type)
    {
        var node = path.Length == 0 ? from : from.Find(path);
        if (node == null || type == typeof(Node))
            return node;
        if (type == typeof(Template))
            return node.Get<InnerTemplate>()?.Template;
        foreach (var component in node.Components)
            if (type.IsInstanceOfType(component))
                return component;
        return null;
    }
}

/// <summary>Keeps a template that stands inside another one, for copies made by code: rows, icons, flying coins.</summary>
public sealed class InnerTemplate : Component
{
    public Template Template { get; internal set; } = null!;
}
