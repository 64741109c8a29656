namespace Snoutkin.Engine;

/// <summary>
/// Keeps the textures that are drawn in the graphics memory. Of those that nobody looks at only some stay, the latest seen first,
/// so that a neighbouring view is there at once.
/// </summary>
internal sealed class TextureStore(Screen screen) : IDisposable
{
    private const int KeepSeconds = 20, KeepFrames = KeepSeconds * GameTime.FramesPerSecond;
    private const int MostUnseen = 64 << 20;

    /// <summary>What has not been drawn by then belongs to a view that comes later: its first picture need not hand over everything at once.</summary>
    private const int AheadSeconds = 1;

    private readonly Dictionary<Texture, DeviceTexture> _textures = [];
    private readonly List<DeviceTexture> _unused = [];
    private readonly Queue<Texture> _ahead = [];
    private int _frame, _generation = screen.Generation;

    /// <summary>Whether the last picture lacks something that is still being read.</summary>
    public bool IsWaiting
    {
        get
        {
            foreach (var texture in _textures.Values)
                if (texture.IsWaiting && texture.LastUse == _frame)
                    return true;
            return false;
        }
    }

    /// <summary>Whether something is not in the last picture at all, because it is still being read.</summary>
    public bool HasGaps { get; private set; }

    /// <param name="across">How many device pixels the whole texture would cover from left to right.</param>
    /// <returns>0 when there is nothing to draw (yet).</returns>
    public nint Get(Texture texture, float across, Look look)
    {
        if (texture.IsDestroyed)
            return 0;
        var device = DeviceOf(texture);
        nint copy = device.Get(across, look, _frame);
        HasGaps |= copy == 0 && device.IsWaiting;
        return copy;
    }

    private DeviceTexture DeviceOf(Texture texture)
    {
        if (!_textures.TryGetValue(texture, out var device))
            _textures[texture] = device = new DeviceTexture(screen, texture);
        return device;
    }

    /// <summary>Once before each picture.</summary>
    public void NextFrame()
    {
        _frame++;
        HasGaps = false;
        if (_generation != screen.Generation)
        {
            _generation = screen.Generation;
            foreach (var texture in _textures.Values)
                texture.Forget();
        }
        // One a frame is hardly felt.
        if (_ahead.TryDequeue(out var next))
            DeviceOf(next).TakeAhead(_frame);
        if (_frame % GameTime.FramesPerSecond != 0)
            return;
        DropUnused();
        PageTexture.TakeUnseen(AheadSeconds, _ahead);
    }

    private void DropUnused()
    {
        foreach (var (source, texture) in _textures)
            if (source.IsDestroyed || _frame - texture.LastUse > KeepFrames)
                _unused.Add(texture);
        _unused.Sort(static (a, b) => b.LastUse.CompareTo(a.LastUse));
        long kept = 0;
        // What need not be read from a file is back at once, and may have no other owner any more.
        foreach (var texture in _unused)
            if (texture.Source.IsDestroyed || texture.Source.Request == null || (kept += texture.Size) > MostUnseen)
                Drop(texture.Source);
        _unused.Clear();
    }

    private void Drop(Texture source)
    {
        _textures.Remove(source, out var texture);
        texture!.FreeCopies();
        source.Device = null;
    }

    public void Dispose()
    {
        foreach (var source in _textures.Keys.ToArray())
            Drop(source);
    }
}
