namespace Snoutkin.Client;

/// <summary>One asset path being loaded or held, shared by everybody who asked for it.</summary>
internal sealed class LoadAssetRequest(string path, string? bundleName, Type assetType)
{
    private int _refCount = 1;

    public string path { get; } = path;
    public string? bundleName { get; } = bundleName;
    public string assetName { get; } = AssetPathRules.NameOf(path);
    public Type assetType { get; } = assetType;
    public Asset? asset { get; private set; }
    public AssetBundle? Assetbundle { get; private set; }

    /// <summary>Game time at which the last holder let go; -1 while held.</summary>
    public double unloadTime { get; private set; } = -1;
    public bool _isLoadFailed { get; private set; }

    /// <summary>Whether it owns one count of its bundle.</summary>
    public bool HoldsBundle { get; set; }

    public bool IsComplete => asset != null || _isLoadFailed;
    public bool IsUnloaded => _refCount < 1;

    public void Finish(Asset? loaded, AssetBundle? from)
    {
        (asset, Assetbundle) = (loaded, from);
        _isLoadFailed = loaded == null;
    }

    public void Reload()
    {
        _refCount++;
        unloadTime = -1;
    }

    public void Unload()
    {
        if (--_refCount > 0)
            return;
        _refCount = 0;
        unloadTime = GameTime.Now;
    }

    public void Destroy()
    {
        (asset, Assetbundle, unloadTime, _refCount, _isLoadFailed) = (null, null, -1, 0, false);
    }
}
