using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>A corner of what a picture or text draws: in the node's own units, and in shares of the texture from its upper left corner.</summary>
public record struct Vertex(Vec2 Position, Vec2 Uv, Color Color);

/// <summary>Quads, four corners each: top left, top right, bottom right, bottom left.</summary>
public sealed class Mesh
{
    private readonly List<Vertex> _vertices = [];

    public int Count => _vertices.Count;

    /// <summary>May be changed in place.</summary>
    public Span<Vertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public void Clear() => _vertices.Clear();

    /// <summary>Room for one more quad, to be filled by the caller.</summary>
    public Span<Vertex> Add()
    {
        int at = _vertices.Count;
        CollectionsMarshal.SetCount(_vertices, at + 4);
        return Vertices[at..];
    }

    /// <param name="uvMin">Texture place of the quad's lower left corner.</param>
    /// <param name="uvMax">Texture place of its upper right corner.</param>
    public void Add(Vec2 min, Vec2 max, Vec2 uvMin, Vec2 uvMax, Color color)
    {
        var quad = Add();
        quad[0] = new Vertex(new Vec2(min.X, max.Y), new Vec2(uvMin.X, uvMax.Y), color);
        quad[1] = new Vertex(max, uvMax, color);
        quad[2] = new Vertex(new Vec2(max.X, min.Y), new Vec2(uvMax.X, uvMin.Y), color);
        quad[3] = new Vertex(min, uvMin, color);
    }
}

/// <summary>Stands beside a picture or text and may move or colour its corners whenever they are made anew.</summary>
public abstract class MeshEffect : Component
{
    /// <param name="vertices">Four for each letter or part, in their order.</param>
    public abstract void ModifyMesh(Span<Vertex> vertices);

    protected internal override void OnEnable() => Changed();
    protected internal override void OnDisable() => Changed();

    /// <summary>To be called when a setting of the effect changes.</summary>
    protected void Changed()
    {
        foreach (var component in Node.Components)
            (component as Graphic)?.SetVerticesDirty();
    }
}
