namespace Snoutkin.Engine;

/// <summary>Shows a whole texture, or a part of it, over its node's rectangle.</summary>
public class RawImage : Graphic
{
    private Texture? _texture;
    private Rect _uvRect = new(0, 0, 1, 1);

    public virtual Texture? Texture
    {
        get => _texture;
        set
        {
            _texture = value;
            SetVerticesDirty();
        }
    }

    /// <summary>The part shown, as shares from the lower left corner.</summary>
    public Rect UvRect { get => _uvRect; set { _uvRect = value; SetVerticesDirty(); } }

    protected override void OnPopulateMesh(Mesh mesh)
    {
        var rect = Node.Rect;
        mesh.Add(rect.Min, rect.Max, new Vec2(_uvRect.X, 1 - _uvRect.Y), new Vec2(_uvRect.Right, 1 - _uvRect.Top), Color);
    }

    internal override void Draw(Painter painter)
    {
        if (_texture is { IsDestroyed: true })
            return;
        Rebuild();
        painter.Draw(Mesh.Vertices, _texture, Node.Width / Math.Max(MathF.Abs(_uvRect.Width), 1e-6f));
    }
}
