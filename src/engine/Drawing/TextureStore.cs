namespace Snoutkin.Engine;

/// <summary>Keeps the textures that are drawn in the graphics memory, and takes out those that nobody has looked at for a while.</summary>
internal sealed class TextureStore(Screen screen) : IDisposable
{
    private const int KeepSeconds = 20, KeepFrames = KeepSeconds * GameTime.FramesPerSecond;

    private readonly Dictionary<Texture, DeviceTexture> _textures = [];
    private readonly List<Texture> _unused = [];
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

    /// <param name="across">How many device pixels the whole texture would cover from left to right.</param>
    /// <returns>0 when there is nothing to draw (yet).</returns>
    public nint Get(Texture texture, float across, Look look)
    {
        if (texture.IsDestroyed)
            return 0;
        if (!_textures.TryGetValue(texture, out var device))
            _textures[texture] = device = new DeviceTexture(screen, texture);
        return device.Get(across, look, _frame);
    }

    /// <summary>Once before each picture.</summary>
    public void NextFrame()
    {
        _frame++;
        if (_generation != screen.Generation)
        {
            _generation = screen.Generation;
            foreach (var texture in _textures.Values)
                texture.Forget();
        }
        if (_frame % GameTime.FramesPerSecond != 0)
            return;
        foreach (var (source, texture) in _textures)
            if (source.IsDestroyed || _frame - texture.LastUse > KeepFrames)
                _unused.Add(source);
        foreach (var source in _unused)
            Drop(source);
        _unused.Clear();
        PageTexture.DropUnseen(KeepSeconds);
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
