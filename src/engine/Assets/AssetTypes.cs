/*
 * Ties asset classes to the kinds of bundle entries through one table, read in both directions.
 * AssetBundle asks KindOf when somebody wants a class, and Make when an entry's unpacked bytes are
 * to become an object. Sprites and atlases have no maker here, as AssetBundle builds them from the
 * index itself.
 */
namespace Snoutkin.Engine;

/// <summary>Which kind of entry stands behind which class, and how the one becomes the other.</summary>
public static class AssetTypes
{
    private static readonly Dictionary<Type, (AssetKind Kind, Func<BundleEntry, byte[], Asset>? Make)> Types = new()
    {
        [typeof(Sprite)] = (AssetKind.Sprite, null),
        [typeof(SpriteAtlas)] = (AssetKind.Atlas, null),
        [typeof(Template)] = (AssetKind.Template, (e, data) => Template.Read(e.Path, data)),
        [typeof(ClipData)] = (AssetKind.Clip, (e, data) => ClipData.Read(e.Path, data)),
        [typeof(Sound)] = (AssetKind.Sound, (e, data) => SoundFormat.Read(e.Name, data)),
        [typeof(TextAsset)] = (AssetKind.Text, (e, data) => new TextAsset(e.Name, data)),
        [typeof(Font)] = (AssetKind.Font, (e, data) => Font.Load(e.Name, data) ?? throw new BundleException($"{e.Path} is no font")),
        [typeof(BundleManifest)] = (AssetKind.Manifest, (e, data) => BundleManifest.Parse(e.Name, data)),
    };

    /// <summary>
    /// Must stand below Types: static fields are set in written order. Two makers for one kind
    /// would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<AssetKind, Func<BundleEntry, byte[], Asset>> Makers =
        Types.Values.Where(t => t.Make != null).ToDictionary(t => t.Kind, t => t.Make!);

    /// <summary>
    /// Matches the exact class; a base class such as Asset gives null.
    /// </summary>
    public static AssetKind? KindOf(Type type) => Types.TryGetValue(type, out var t) ? t.Kind : null;

    internal static Asset Make(BundleEntry entry, byte[] data) =>
        Makers.TryGetValue(entry.Kind, out var make) ? make(entry, data) : throw new BundleException($"{entry.Path}: unknown kind {entry.Kind}");
}
