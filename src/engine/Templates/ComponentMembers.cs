/*
 * Works out which fields and properties of a class a template may set, and gives access to them
 * through delegates kept per type. Members.Find looks in a cached table that is filled on first
 * use by walking the class and its bases, with IsOpen deciding what gets in. The reader uses the
 * Member it gets to check an attribute's type and CanSet; later, each new copy has its values set
 * and its lists filled through the same Member.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Snoutkin.Engine;

/// <summary>A field or property that templates can set, with a prepared way of setting it.</summary>
internal sealed class Member(string name, Type type, Action<object, object?> set, Func<object, object?> get, bool canSet)
{
    public string Name => name;
    public Type Type => type;
    public bool CanSet => canSet;

    /// <summary>The class of its entries when it is a list that elements can fill.</summary>
    public Type? EntryType { get; } = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    public void Set(object target, object? value) => set(target, value);

    /// <summary>
    /// Entries need a list to go into, so where the member is still null an empty one is made and
    /// stored first.
    /// </summary>
    public IList ListOf(object target)
    {
        if (get(target) is IList list)
            return list;
        list = (IList)Activator.CreateInstance(type)!;
        set(target, list);
        return list;
    }
}

/// <summary>What templates can set on a class, found by name without regard to case or a leading "_" or "m_".</summary>
internal static class Members
{
    private static readonly ConcurrentDictionary<Type, Dictionary<string, Member>> Known = [];

    /// <summary>
    /// The table ignores case and holds plain names, so a field m_speed answers to "speed", "Speed"
    /// and "_speed".
    /// </summary>
    public static Member? Find(Type type, string name) => Of(type).GetValueOrDefault(name.TrimStart('_'));

    private static Dictionary<string, Member> Of(Type type) => Known.GetOrAdd(type, static t =>
    {
        var members = new Dictionary<string, Member>(StringComparer.OrdinalIgnoreCase);
        // Goes from the class up through its bases, and TryAdd keeps the first entry: a derived
        // member hides one of the same plain name further up, and a property hides a field of its
        // own class.
        for (Type? at = t; at != null && at != typeof(Component) && at != typeof(object); at = at.BaseType)
        {
            const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            foreach (var property in at.GetProperties(all))
                if (property.GetIndexParameters().Length == 0 && property.GetMethod != null && IsOpen(property, property.SetMethod?.IsPublic == true, property.GetMethod.IsPublic))
                    members.TryAdd(property.Name.TrimStart('_'), OfProperty(property));
            foreach (var field in at.GetFields(all))
                if (IsOpen(field, field.IsPublic && !field.IsInitOnly, field.IsPublic))
                    members.TryAdd(PlainName(field.Name), new Member(field.Name, field.FieldType, field.SetValue, field.GetValue, true));
        }
        // The walk stops before Component, so its Enabled is added here, unless the class has a
        // member of that name.
        if (t.IsSubclassOf(typeof(Component)))
            members.TryAdd("Enabled", OfProperty(typeof(Component).GetProperty(nameof(Component.Enabled))!));
        return members;
    });

    private static string PlainName(string field) => field.StartsWith("m_", StringComparison.Ordinal) ? field[2..] : field.TrimStart('_');

    /// <summary>Lists need no setter: elements fill them.</summary>
    private static bool IsOpen(MemberInfo member, bool canSet, bool canGet)
    {
        if (member.IsDefined(typeof(FromTemplateAttribute)))
            return true;
        var type = member is PropertyInfo p ? p.PropertyType : ((FieldInfo)member).FieldType;
        return canSet || (canGet && type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>));
    }

    private static Member OfProperty(PropertyInfo property)
    {
        var getter = MethodInvoker.Create(property.GetMethod!);
        // Without a setter, CanSet is false and the reader refuses the member as an attribute; a
        // list can still take entries through the getter.
        if (property.SetMethod == null)
            return new Member(property.Name, property.PropertyType, static (_, _) => { }, getter.Invoke, false);
        var setter = MethodInvoker.Create(property.SetMethod);
        return new Member(property.Name, property.PropertyType, (target, value) => setter.Invoke(target, value), getter.Invoke, true);
    }
}
