using System.Numerics;

namespace Snoutkin.Engine;

/// <summary>What a graphic draws with: its place on the screen, what it inherits, and the pictures and letters at hand.</summary>
internal sealed class Painter : IDisposable
{
    private readonly Screen _screen;
    private readonly TextureStore _textures;
    private readonly Texture _white;
    private Matrix3x2 _toDevice;
    private float _alpha;
    private Look _look;

    public Painter(Screen screen)
    {
        _screen = screen;
        _textures = new TextureStore(screen);
        Letters = new LetterAtlas(screen);
        var white = new byte[4 * 4 * 4];
        Array.Fill(white, (byte)255);
        _white = new Texture("White", new Pixels(4, 4, white));
    }

    public LetterAtlas Letters { get; }
    public bool IsWaiting => _textures.IsWaiting;
    public bool HasGaps => _textures.HasGaps;

    /// <summary>Device pixels for one canvas unit.</summary>
    public float CanvasScale => _screen.Scale;

    /// <summary>Device pixels for one unit of the present node, the mean of both ways.</summary>
    public float UnitPixels { get; private set; }

    /// <summary>The place of the node's pivot.</summary>
    public Vec2 Origin => _toDevice.Translation;

    public bool IsUpright => MathF.Abs(_toDevice.M12) + MathF.Abs(_toDevice.M21) < 1e-4f && _toDevice.M11 > 0;

    public void NextFrame()
    {
        _textures.NextFrame();
        Letters.NextFrame();
    }

    public void Begin(in Matrix3x2 toDevice, float alpha, Look look)
    {
        (_toDevice, _alpha, _look) = (toDevice, alpha, look);
        UnitPixels = MathF.Sqrt(MathF.Abs(toDevice.GetDeterminant()));
    }

    /// <param name="textureWidth">How wide the whole texture would be, in the node's own units, as it is drawn here.</param>
    public void Draw(ReadOnlySpan<Vertex> vertices, Texture? texture, float textureWidth)
    {
        if (vertices.IsEmpty)
            return;
        nint handle = _textures.Get(texture ?? _white, textureWidth * UnitPixels, texture == null ? Look.Normal : _look);
        if (handle != 0)
            Draw(vertices, handle, _toDevice);
    }

    /// <param name="onPixels">Move the whole by less than a pixel, so that letters are sharp.</param>
    public void DrawLetters(ReadOnlySpan<Vertex> vertices, nint page, bool onPixels)
    {
        var place = _toDevice;
        if (onPixels)
            place.Translation = new Vector2(MathF.Round(place.M31), MathF.Round(place.M32));
        Draw(vertices, page, place);
    }

    private void Draw(ReadOnlySpan<Vertex> vertices, nint texture, in Matrix3x2 m)
    {
        // The software renderer leaves gaps between neighbours that meet inside a pixel.
        bool onPixels = _screen.IsSoftware && IsUpright;
        while (vertices.Length > 0)
        {
            var part = vertices[..Math.Min(vertices.Length, Screen.QuadsAtOnce * 4)];
            vertices = vertices[part.Length..];
            var corners = _screen.Quads(texture, part.Length / 4);
            for (int i = 0; i < part.Length; i++)
            {
                ref readonly var v = ref part[i];
                ref var c = ref corners[i];
                c.X = v.Position.X * m.M11 + v.Position.Y * m.M21 + m.M31;
                c.Y = v.Position.X * m.M12 + v.Position.Y * m.M22 + m.M32;
                if (onPixels)
                    (c.X, c.Y) = (MathF.Round(c.X), MathF.Round(c.Y));
                (c.U, c.V) = (v.Uv.X, v.Uv.Y);
                var color = _look == Look.Normal ? v.Color : LookColors.Apply(_look, v.Color);
                float alpha = color.A * _alpha, k = _screen.IsSoftware ? 1 : alpha;
                (c.R, c.G, c.B, c.A) = (color.R * k, color.G * k, color.B * k, alpha);
            }
        }
    }

    public void Dispose()
    {
        _textures.Dispose();
        Letters.Dispose();
    }
}
