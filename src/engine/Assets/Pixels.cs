namespace Snoutkin.Engine;

/// <summary>RGBA, four bytes each, colour multiplied by opacity, the upper row first.</summary>
public sealed class Pixels : IDisposable
{
    private readonly Memory<byte> _bytes;
    private readonly IDisposable? _native;

    public Pixels(int width, int height, byte[] bytes) => (Width, Height, _bytes) = (width, height, bytes);

    /// <summary>Outside the managed heap, with anything in them: to be disposed of.</summary>
    public Pixels(int width, int height)
    {
        var native = new NativeBytes(width * height * 4);
        (Width, Height, _bytes, _native) = (width, height, native.Memory, native);
    }

    public int Width { get; }
    public int Height { get; }
    public Span<byte> Bytes => _bytes.Span;

    public void Dispose() => _native?.Dispose();
}
