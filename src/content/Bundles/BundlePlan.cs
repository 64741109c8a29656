/*
 * Describes what one bundle will hold: pictures, atlases and other parts, with the bundles it
 * depends on. The build fills the plan, Key sums up its content to tell whether it changed, and
 * each part makes its bytes only when Make is called with the shared makers.
 */
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>What goes into one bundle.</summary>
internal sealed class BundlePlan(string name)
{
    public string Name => name;
    public List<Picture> Pictures { get; } = [];
    public List<string> Atlases { get; } = [];
    public List<BundlePart> Parts { get; } = [];
    public HashSet<string> Dependencies { get; } = [];

    /// <summary>The same for the same content, so that an unchanged bundle need not be put together.</summary>
    public string Key(string version, PartMakers makers) => Hashes.Of([version, .. Parts.Select(p => p.Kind).Distinct().Order().Select(makers.StateFor), PageCache.KeyOf(Pictures), .. Atlases.Order(StringComparer.Ordinal),
        .. Parts.OrderBy(p => p.Path, StringComparer.Ordinal).ThenBy(p => p.Kind).SelectMany(p => (string[])[p.Kind.ToString(), p.Path, p.Key])]);
}

/// <summary>One asset other than a picture.</summary>
internal abstract record BundlePart(string Path, AssetKind Kind)
{
    /// <summary>
    /// Must change whenever the source of the part does, since the key of the bundle is built from
    /// it.
    /// </summary>
    public abstract string Key { get; }
    
    /// <summary>None leaves the asset out.</summary>
    public abstract byte[]? Make(PartMakers makers);
}

internal sealed record XmlPart(string Path, AssetKind Kind, string Xml) : BundlePart(Path, Kind)
{
    /// <summary>
    /// For a template this is the expanded text, so a changed block or style shows here too.
    /// </summary>
    public override string Key => Xml;
    public override byte[] Make(PartMakers makers) => System.Text.Encoding.UTF8.GetBytes(Xml);
}

internal sealed record RawPart(string Path, SourceFile File, AssetKind Kind) : BundlePart(Path, Kind)
{
    /// <summary>
    /// Read and hashed once, when the part is created; Make reads the file again.
    /// </summary>
    public override string Key { get; } = Hashes.Of(File.Read());
    public override byte[]? Make(PartMakers makers) => Kind == AssetKind.Font ? makers.Fonts.Read(File) : File.Read();
}

internal sealed record SoundPart(string Path, SourceFile File, XElement Recipe) : BundlePart(Path, AssetKind.Sound)
{
    /// <summary>
    /// Taken from the recipe, not from the finished sound, so nothing has to be played to compare.
    /// </summary>
    public override string Key { get; } = Recipe.ToString(SaveOptions.DisableFormatting);
    public bool IsMusic => (string?)Recipe.Attribute("loop") == "true";

    public override byte[] Make(PartMakers makers) => makers.Sounds.Make(File.Path, Recipe);
}
