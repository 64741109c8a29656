using System.Runtime.InteropServices;
using SkiaSharp;

namespace Snoutkin.Engine;

/// <summary>
/// A texture's copies in the graphics memory: as it is, halved once or more for small drawing (which keeps it smooth),
/// and each of them grey or as a sketch. A copy is made when it is first wanted.
/// </summary>
internal sealed class DeviceTexture(Screen screen, Texture source)
{
    private const int Levels = 4, Looks = 4;

    private readonly nint[] _copies = new nint[Levels * Looks];
    private uint _wanted;
    private int _version = -1, _width, _height;
    private bool _isAsked;

    public Texture Source => source;
    public int LastUse { get; private set; }

    /// <summary>All copies together, in bytes.</summary>
    public long Size { get; private set; }

    /// <summary>Something was to be drawn that is not there yet.</summary>
    public bool IsWaiting => _isAsked && !source.IsDestroyed;

    /// <param name="across">How many device pixels the whole texture would cover from left to right.</param>
    /// <returns>0 when there is nothing to draw yet.</returns>
    public nint Get(float across, Look look, int frame)
    {
        LastUse = frame;
        if (source.Version != _version)
            TakePixels();
        if (_width == 0)
            return 0;
        float shrink = _width / Math.Max(across, 1);
        int level = shrink < 1.9f ? 0 : shrink < 3.8f ? 1 : shrink < 7.6f ? 2 : 3;
        int copy = (int)look * Levels + level;
        if (_copies[copy] == 0)
        {
            _wanted |= 1u << copy;
            TakePixels();
        }
        return _copies[copy] != 0 ? _copies[copy] : Nearest(level);
    }

    /// <summary>Uploads pixels before anybody draws them. They stay as long as if they had been seen.</summary>
    public void TakeAhead(int frame)
    {
        if (source.Pixels is not { } pixels)
            return;
        LastUse = frame;
        if (Size == 0)
            _wanted |= 1;
        TakePixels();
        source.Release(pixels);
    }

    private void TakePixels()
    {
        if (source.Pixels is not { } pixels)
        {
            if (_isAsked || source.Request == null)
                return;
            _isAsked = true;
            source.Device = null; // or the file would not be read again
            source.Request();
            return;
        }
        // Pixels that were read again at our wish are the old ones; the copies made of them still hold.
        if (source.Version != _version && !(_isAsked && (pixels.Width, pixels.Height) == (_width, _height)))
            FreeCopies();
        (_version, _width, _height, _isAsked) = (source.Version, pixels.Width, pixels.Height, false);
        if (_wanted == 0)
            return;
        MakeCopies(pixels);
        source.Device = this;
        source.Release(pixels);
    }

    private unsafe void MakeCopies(Pixels pixels)
    {
        fixed (byte* bytes = pixels.Bytes)
        {
            var bitmap = new SKBitmap();
            bitmap.InstallPixels(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)bytes);
            for (int level = 0; level < Levels; level++)
            {
                for (int look = 0; look < Looks; look++)
                    if ((_wanted >> look * Levels + level & 1) != 0)
                        _copies[look * Levels + level] = Upload(bitmap, (Look)look);
                if (_wanted >> level + 1 == 0)
                    break;
                var half = Halve(bitmap);
                bitmap.Dispose();
                bitmap = half;
            }
            bitmap.Dispose();
        }
        _wanted = 0;
    }

    private nint Upload(SKBitmap bitmap, Look look)
    {
        Size += bitmap.ByteCount;
        if (look == Look.Normal)
            return screen.NewTexture(bitmap);
        using var coloured = new SKBitmap(bitmap.Info);
        LookColors.Apply(look, PixelsOf(bitmap), PixelsOf(coloured));
        return screen.NewTexture(coloured);
    }

    private static SKBitmap Halve(SKBitmap bitmap)
    {
        var half = new SKBitmap(bitmap.Info.WithSize(Halving.Half(bitmap.Width), Halving.Half(bitmap.Height)));
        Halving.Apply(PixelsOf(bitmap), bitmap.Width, bitmap.Height, PixelsOf(half));
        return half;
    }

    private static Span<uint> PixelsOf(SKBitmap bitmap) => MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());

    /// <summary>Better the same picture at another size, or still in colour, than none.</summary>
    private nint Nearest(int level)
    {
        for (int distance = 0; distance < Levels; distance++)
            for (int i = 0; i < _copies.Length; i++)
                if (Math.Abs(i % Levels - level) == distance && _copies[i] != 0)
                    return _copies[i];
        return 0;
    }

    /// <summary>The graphics memory was lost with everything in it.</summary>
    public void Forget()
    {
        Size = 0;
        for (int i = 0; i < _copies.Length; i++)
            if (_copies[i] != 0)
                (_copies[i], _wanted) = (0, _wanted | 1u << i);
    }

    public void FreeCopies()
    {
        Size = 0;
        for (int i = 0; i < _copies.Length; i++)
        {
            if (_copies[i] == 0)
                continue;
            screen.Free(_copies[i]);
            _copies[i] = 0;
            _wanted |= 1u << i;
        }
    }
}
