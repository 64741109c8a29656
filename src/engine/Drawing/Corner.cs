using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>A corner as the graphics library takes it: place in device pixels, colour already multiplied by its opacity, place in the texture.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Corner
{
    public float X, Y;
    public float R, G, B, A;
    public float U, V;
}

/// <summary>A rectangle of device pixels with its origin at the top left.</summary>
public readonly record struct PixelBox(int X, int Y, int Width, int Height)
{
    public int Right => X + Width;
    public int Bottom => Y + Height;
    public bool IsEmpty => Width <= 0 || Height <= 0;

    public PixelBox Cut(PixelBox o)
    {
        int x = Math.Max(X, o.X), y = Math.Max(Y, o.Y);
        return new PixelBox(x, y, Math.Max(0, Math.Min(Right, o.Right) - x), Math.Max(0, Math.Min(Bottom, o.Bottom) - y));
    }
}
