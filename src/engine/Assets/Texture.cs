namespace Snoutkin.Engine;

/// <summary>
/// What the screen draws from. It uploads the pixels when it first needs them, and again whenever <see cref="Version"/>
/// has grown. Places in a texture are shares of it, as a page may come in half its size.
/// </summary>
public sealed class Texture(string name, Pixels? pixels = null) : Asset(name)
{
    private volatile Pixels? _pixels = pixels;
    private volatile int _version = pixels == null ? 0 : 1;

    /// <summary>None while they are being read, and after <see cref="Release"/>. They may arrive on any thread, and end on the main one.</summary>
    public Pixels? Pixels => _pixels;

    public int Version => _version;

    /// <summary>What the screen made of it. Only the screen touches this; it frees what belongs to destroyed textures.</summary>
    public object? Device { get; set; }

    /// <summary>
    /// Starts reading the pixels (again), where that is possible. The screen calls it when it should draw from here
    /// and has nothing; calling it while they are on their way does nothing.
    /// </summary>
    public Action? Request { get; init; }

    public void Set(Pixels pixels)
    {
        if (IsDestroyed)
            return;
        _pixels = pixels;
        _version++;
    }

    /// <summary>Called by the screen after an upload: what can be read again need not be held twice.</summary>
    public void Release(Pixels uploaded)
    {
        if (Request == null)
            return;
        Interlocked.CompareExchange(ref _pixels, null, uploaded);
        uploaded.Dispose();
    }

    protected override void OnDestroy() => Interlocked.Exchange(ref _pixels, null)?.Dispose();
}
