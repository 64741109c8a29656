using System.Collections.Concurrent;
using System.Reflection;

namespace Snoutkin.Engine;

/// <summary>
/// Element names of templates are class names of components. The program names the assemblies that have some,
/// each with its one namespace.
/// </summary>
public static class ComponentTypes
{
    private static readonly List<(Assembly Assembly, string Namespace)> Places = [(typeof(Component).Assembly, "Snoutkin.Engine")];
    private static readonly ConcurrentDictionary<string, Type?> Known = [];

    public static void Register(Assembly assembly, string ns)
    {
        lock (Places)
        {
            if (Places.Contains((assembly, ns)))
                return;
            Places.Add((assembly, ns));
        }
        Known.Clear();
    }

    /// <summary>The versions of the code that templates are checked against.</summary>
    public static IEnumerable<string> Versions
    {
        get
        {
            lock (Places)
                return [.. Places.Select(p => p.Assembly.ManifestModule.ModuleVersionId.ToString())];
        }
    }

    public static Type? Find(string name) => Known.GetOrAdd(name, static n =>
    {
        lock (Places)
        {
            foreach (var (assembly, ns) in Places)
                if (assembly.GetType($"{ns}.{n}") is { IsAbstract: false } type && type.IsSubclassOf(typeof(Component)))
                    return type;
        }
        return null;
    });
}
