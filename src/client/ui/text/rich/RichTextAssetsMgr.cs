namespace Snoutkin.Client;

/// <summary>
/// Remembers how the pictures and objects in rich texts are made for as long as one text shows them, so that further texts
/// need not load them again.
/// </summary>
public sealed class RichTextAssetsMgr : MonoSingleton<RichTextAssetsMgr>
{
    private sealed class RichTextAsset(Func<Node> make)
    {
        public Func<Node> assetGo => make;
        public int referencedCount = 1;
    }

    private readonly Dictionary<string, RichTextAsset> _assetDict = [];

    private static string KeyOf(string key, string type) => type + "_" + key;

    /// <param name="go">Makes one more object.</param>
    public bool TryGetAsset(string key, string type, out Func<Node>? go)
    {
        go = null;
        if (!_assetDict.TryGetValue(KeyOf(key, type), out var asset))
            return false;
        asset.referencedCount++;
        go = asset.assetGo;
        return true;
    }

    /// <returns>False when it was known; it then only counts one more user.</returns>
    public bool AddAsset(string key, string type, Func<Node> go)
    {
        if (_assetDict.TryGetValue(KeyOf(key, type), out var known))
            known.referencedCount++;
        else
            _assetDict[KeyOf(key, type)] = new RichTextAsset(go);
        return known == null;
    }

    public void UnLoadAsset(string key, string type)
    {
        if (_assetDict.TryGetValue(KeyOf(key, type), out var asset) && --asset.referencedCount <= 0)
            _assetDict.Remove(KeyOf(key, type));
    }

    /// <summary>A plain bar for an underline.</summary>
    public static Image CreateLine() => (Image)new Node("line").Add(new Image { RaycastTarget = false });
}

/// <summary>Stands on an object that rich texts show, and takes what the text's owner has to say to it.</summary>
public class RichTextPrefabSetterBase : Component
{
    public virtual void Init(object? obj) { }
}
