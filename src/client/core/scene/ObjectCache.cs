namespace Snoutkin.Client;

/// <summary>Named assets and pictures that a template brings along.</summary>
public sealed class ObjectCache : Component
{
    public sealed class CacheResource
    {
        public string name = "";
        public Template? resource;
    }

    public sealed class CacheSprite
    {
        public string name = "";
        public Sprite? sp;
    }

    public List<CacheResource> resources = [];
    public List<CacheSprite> sprites = [];

    /// <summary>All its pictures are known by their own names, besides the entries.</summary>
    public SpriteAtlas? atlas;

    private readonly Dictionary<string, Asset?> _objectDict = [];
    private readonly Dictionary<string, Sprite?> _spriteDict = [];
    private bool _hasInit;

    protected override void Awake() => Init();

    /// <summary>Called by those who may come before the cache is alive.</summary>
    public void Init()
    {
        if (_hasInit)
            return;
        _hasInit = true;
        foreach (var entry in resources)
            _objectDict[entry.name] = entry.resource;
        foreach (var (name, sprite) in atlas?.Sprites ?? new Dictionary<string, Sprite>())
            _spriteDict[name] = sprite;
        foreach (var entry in sprites)
            _spriteDict[entry.name] = entry.sp;
    }

    public Asset? Get(string key) => _objectDict.GetValueOrDefault(key);
    public void Set(string key, Asset? value) => _objectDict[key] = value;
    public void Delete(string key) => _objectDict.Remove(key);

    public Sprite? GetSprite(string key) => _spriteDict.GetValueOrDefault(key);
    public void SetSprite(string key, Sprite? value) => _spriteDict[key] = value;
    public void DeleteSprite(string key) => _spriteDict.Remove(key);
}
