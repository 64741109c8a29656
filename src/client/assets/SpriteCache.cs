namespace Snoutkin.Client;

/// <summary>Named pictures that a template brings along.</summary>
public sealed class SpriteCache : Component
{
    public sealed class CacheResources
    {
        public string name = "";
        public Sprite? resource;

        /// <summary>The skin whose downloaded picture may take this one's place.</summary>
        public string skinName = "";
    }

    public List<CacheResources> resources = [];

    /// <summary>All its pictures are known by their own names, besides the entries.</summary>
    public SpriteAtlas? atlas;

    private readonly Dictionary<string, CacheResources> _spriteDict = [];
    private bool _hasInit;

    protected override void Awake() => Init();

    public void Init()
    {
        if (_hasInit)
            return;
        _hasInit = true;
        foreach (var (name, sprite) in atlas?.Sprites ?? new Dictionary<string, Sprite>())
            _spriteDict[name] = new CacheResources { name = name, resource = sprite };
        foreach (var entry in resources)
            _spriteDict[entry.name] = entry;
    }

    private CacheResources? Find(string? name)
    {
        Init();
        return name == null ? null : _spriteDict.GetValueOrDefault(name);
    }

    public Sprite? Get(string? name) => Find(name)?.resource;

    /// <summary>Gives an entry another picture.</summary>
    public void Set(string name, Sprite? sprite)
    {
        if (Find(name) is { } entry)
            entry.resource = sprite;
    }

    public void Delete(string name)
    {
        Init();
        _spriteDict.Remove(name);
    }

    public string? GetSkinName(string? name) => Find(name)?.skinName;
}
