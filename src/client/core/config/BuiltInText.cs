using System.Collections.Concurrent;

namespace Snoutkin.Client;

/// <summary>The small texts that lie beside the program and not in bundles.</summary>
public static class BuiltInText
{
    private static readonly ConcurrentDictionary<string, string> Replaced = new();

    /// <summary>Puts another text in the place of the file: the program does so when it starts its own servers.</summary>
    public static void Replace(string name, string text) => Replaced[name] = text;

    /// <summary>Null when there is no such text.</summary>
    public static string? Read(string name)
    {
        if (Replaced.TryGetValue(name, out var text))
            return text;
        string path = Path.Combine(GameFiles.Folder, "BuiltIn", name);
        if (File.Exists(path + ".json"))
            return File.ReadAllText(path + ".json");
        // A long text may lie there in pieces.
        return Directory.Exists(path)
            ? string.Join('\n', Directory.EnumerateFiles(path, "*.txt").Order(StringComparer.Ordinal).Select(File.ReadAllText))
            : null;
    }

    /// <summary>The same for files that are no text.</summary>
    public static byte[]? ReadBytes(string name)
    {
        string file = Path.Combine(GameFiles.Folder, "BuiltIn", name + ".bytes");
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }
}
