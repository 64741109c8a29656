using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Snoutkin.Protocol;

/// <summary>Finds the classes with an interface of their own program.</summary>
public static class Implementations
{
    /// <summary>One of each, by name. Reads the list of interfaces: asking for all types would make each of them, and cost a tenth of the start.</summary>
    public static unsafe List<T> Of<T>() where T : class
    {
        Assembly program = typeof(T).Assembly;
        if (!program.TryGetRawMetadata(out byte* start, out int length))
            throw new InvalidOperationException($"{program} does not tell its types");
        var found = new List<T>();
        var metadata = new MetadataReader(start, length);
        foreach (TypeDefinitionHandle type in metadata.TypeDefinitions)
            foreach (InterfaceImplementationHandle implementation in metadata.GetTypeDefinition(type).GetInterfaceImplementations())
                if (MetadataTokens.GetToken(metadata.GetInterfaceImplementation(implementation).Interface) == typeof(T).MetadataToken)
                    found.Add((T)Activator.CreateInstance(program.ManifestModule.ResolveType(MetadataTokens.GetToken(type)))!);
        found.Sort(static (a, b) => string.CompareOrdinal(a.GetType().Name, b.GetType().Name));
        return found;
    }
}
