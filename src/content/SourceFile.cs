/*
 * Tells from the ending of a file's path what kind of source it is, and what its asset path is.
 * Both are settled once, when the object is made; the bytes are read from disk anew at each call.
 */
namespace Snoutkin.Content;

public enum SourceKind { Picture, Template, Clip, Sound, Text, Font, Ignored }

/// <summary>A file below the content folder. Its asset path is where it lies, without the ending.</summary>
internal sealed class SourceFile(string root, string path)
{
    /// <summary>
    /// The first match wins, so the longer endings stand before ".xml". Otherwise
    /// "Fx/Rain.clip.xml" would be a template with the asset path "Fx/Rain.clip", not a clip called
    /// "Fx/Rain".
    /// </summary>
    private static readonly (string Ending, SourceKind Kind)[] Endings =
    [
        (".clip.xml", SourceKind.Clip), (".sound.xml", SourceKind.Sound), (".svg", SourceKind.Picture), (".xml", SourceKind.Template),
        (".txt", SourceKind.Text), (".json", SourceKind.Text), (".font", SourceKind.Font),
    ];

    /// <summary>Relative to the content folder, with "/".</summary>
    public string Path { get; } = path;
    public string FullPath { get; } = System.IO.Path.Combine(root, path);
    public SourceKind Kind { get; } = KindOf(path).Kind;
    public string AssetPath { get; } = path[..^KindOf(path).Ending.Length];

    private static (string Ending, SourceKind Kind) KindOf(string path)
    {
        foreach (var ending in Endings)
            if (path.EndsWith(ending.Ending, StringComparison.Ordinal))
                return ending;
        // The empty ending cuts nothing off, so an ignored file keeps its whole path as asset
        // path.
        return ("", SourceKind.Ignored);
    }

    public byte[] Read() => File.ReadAllBytes(FullPath);

    public override string ToString() => Path;
}
