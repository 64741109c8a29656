using System.Collections.Concurrent;

namespace Snoutkin.Engine;

/// <summary>
/// An open bundle file. Its assets are made when first asked for and shared from then on. Pages of pictures are unpacked
/// with the first picture that needs them, or when the screen wants to draw from them.
/// </summary>
public sealed class AssetBundle
{
    private readonly BundleIndex _index;
    private readonly Dictionary<(AssetKind, string), BundleEntry> _byName = [];
    private readonly ConcurrentDictionary<(AssetKind, string), Lazy<Asset>> _made = [];

    /// <summary>Music has megabytes, so it stays only as long as somebody wants to hear it.</summary>
    private readonly ConcurrentDictionary<string, WeakReference<Asset>> _sounds = [];
    private readonly PageTexture[] _pages;
    private volatile bool _isUnloaded;

    private AssetBundle(string name, string file)
    {
        Name = name;
        _index = new BundleIndex(file);
        foreach (var entry in _index.Entries)
        {
            _byName.TryAdd((entry.Kind, entry.Name), entry);
            _byName[(entry.Kind, entry.Path)] = entry;
        }
        _pages = [.. _index.Entries.Where(e => e.Kind == AssetKind.Page).Select((e, i) => new PageTexture($"{name}/{i}", () => _index.ReadPackedNative(e)))];
    }

    public string Name { get; }

    /// <summary>The asset paths in it.</summary>
    public IEnumerable<string> Paths => _index.Entries.Where(e => e.Kind != AssetKind.Page).Select(e => e.Path);

    /// <summary>Opens a file and makes its assets known to templates. Throws a <see cref="BundleException"/>.</summary>
    public static AssetBundle Open(string name, string file)
    {
        var bundle = new AssetBundle(name, file);
        AssetPaths.Add(bundle);
        return bundle;
    }

    public static Background<AssetBundle> OpenInBackground(string name, string file) => new(() => Open(name, file));

    public bool Contains(string name, Type type) => AssetTypes.KindOf(type) is { } kind && _byName.ContainsKey((kind, name));

    /// <summary>The asset of that name or path, ready to use; none when the bundle has none of that type.</summary>
    public Asset? Load(string name, Type type)
    {
        var asset = Find(name, type);
        Prepare(asset);
        return asset;
    }

    public T? Load<T>(string name) where T : Asset => (T?)Load(name, typeof(T));

    /// <summary>Loads away from the main thread; ends with none when there is no such asset or it is damaged.</summary>
    public Background<Asset?> LoadInBackground(string name, Type type) => new(() => Load(name, type));

    /// <summary>As <see cref="Load(string, Type)"/>, but a picture's page may still be packed.</summary>
    internal Asset? Find(string name, Type type)
    {
        if (_isUnloaded || AssetTypes.KindOf(type) is not { } kind || !_byName.TryGetValue((kind, name), out var entry))
            return null;
        if (kind == AssetKind.Sound)
            return FindSound(entry);
        return _made.GetOrAdd((kind, entry.Path), _ => new Lazy<Asset>(() => Make(entry))).Value;
    }

    private Asset FindSound(BundleEntry entry)
    {
        if (_sounds.TryGetValue(entry.Path, out var held) && held.TryGetTarget(out var sound))
            return sound;
        sound = Make(entry);
        _sounds[entry.Path] = new WeakReference<Asset>(sound);
        return sound;
    }

    private Asset Make(BundleEntry entry)
    {
        switch (entry.Kind)
        {
            case AssetKind.Sprite:
                return MakeSprite(entry);
            case AssetKind.Atlas:
                string start = entry.Path + "/";
                return new SpriteAtlas(entry.Name, _index.Entries
                    .Where(e => e.Kind == AssetKind.Sprite && e.Path.StartsWith(start, StringComparison.Ordinal))
                    .ToDictionary(e => e.Path[start.Length..], e => (Sprite)Find(e.Path, typeof(Sprite))!));
            default:
                return AssetTypes.Make(entry, _index.ReadData(entry));
        }
    }

    private Sprite MakeSprite(BundleEntry entry)
    {
        var s = entry.Sprite!;
        return new Sprite(entry.Name, _pages[s.Page].Texture, s.U0, s.V0, s.U1, s.V1, s.Size)
        {
            Border = s.Border,
            Pivot = s.Pivot,
        };
    }

    /// <summary>Makes sure that all pictures of an asset can be drawn at once, whichever bundles they are in.</summary>
    private static void Prepare(Asset? asset)
    {
        foreach (var texture in PicturesOf(asset).Select(static s => s.Texture).Distinct())
            PageTexture.Of(texture)?.Prepare();
    }

    private static IEnumerable<Sprite> PicturesOf(Asset? asset) => asset switch
    {
        Sprite sprite => [sprite],
        SpriteAtlas atlas => atlas.Sprites.Values,
        ClipData clips => clips.PicturePaths.Select(AssetPaths.Find<Sprite>).OfType<Sprite>(),
        Template template => template.Shown.SelectMany(PicturesOf),
        _ => [],
    };

    /// <param name="destroyAssets">Whether what was taken from it ends too; otherwise it lives on as long as it is used.</param>
    public void Unload(bool destroyAssets = true)
    {
        if (_isUnloaded)
            return;
        _isUnloaded = true;
        AssetPaths.Remove(this);
        if (!destroyAssets)
            return;
        foreach (var made in _made.Values)
            if (made.IsValueCreated)
                made.Value.Destroy();
        foreach (var held in _sounds.Values)
            if (held.TryGetTarget(out var sound))
                sound.Destroy();
        foreach (var page in _pages)
            page.Texture.Destroy();
        _index.Dispose();
    }
}
