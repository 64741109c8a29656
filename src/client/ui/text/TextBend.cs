/*
 * Moves the corners of each letter onto a circle whenever the mesh is modified. The properties
 * store through Set, which also reports the change, and ModifyMesh hands the vertices to Bend,
 * which a subclass can call after its own work.
 */
namespace Snoutkin.Client;

/// <summary>Lays a text on a circular arc. 1 is a half circle; above it the letters move together.</summary>
public class TextBend : MeshEffect
{
    private float _bend;
    private bool _readSize = true, _isLowerArc = true;

    protected Text? txt { get; private set; }

    public float bend { get => _bend; set => Set(ref _bend, value); }

    /// <summary>Whether the arc spans the text's rectangle instead of its letters.</summary>
    public bool _readSizeFromTransform { get => _readSize; set => Set(ref _readSize, value); }

    /// <summary>Which way it curves.</summary>
    public bool isLowerArc { get => _isLowerArc; set => Set(ref _isLowerArc, value); }

    /// <summary>
    /// A property may be set in a constructor, before there is a Node; the value is then only
    /// stored.
    /// </summary>
    protected void Set<T>(ref T field, T value)
    {
        field = value;
        if (Node != null!)
            Changed();
    }

    protected override void Awake() => txt = Get<Text>();

    public override void ModifyMesh(Span<Vertex> vertices) => Bend(vertices);

    protected void Bend(Span<Vertex> vertices)
    {
        if (_bend == 0 || txt == null)
            return;
        float width = _readSizeFromTransform ? txt.Node.Width : UIUtils.GetCharWidth(txt.Font ?? Font.Default, txt.FontSize, txt.Content);
        if (width <= 0)
            return;
        // For width 200, a bend of 0.5 gives a quarter turn and a radius of about 127, so the arc
        // is still 200 long. A bend of 2 keeps the half turn but has a radius of about 32, which
        // halves the arc.
        float angle = MathF.PI * MathF.Min(MathF.Abs(_bend), 1), side = _isLowerArc ? -1 : 1, radius = width / (MathF.PI * _bend);
        for (int i = 0; i + 3 < vertices.Length; i += 4)
        {
            float height = vertices[i + 1].Position.Y - vertices[i + 3].Position.Y;
            // Corners 3 and 2 are the left and right foot, 0 and 1 stand above them. Only the feet
            // are bent; the upper corners follow from them, which keeps the letter's height.
            var left = OnArc(vertices[i + 3].Position, angle / width, radius, side);
            var right = OnArc(vertices[i + 2].Position, angle / width, radius, side);
            var foot = right - left;
            // Letters stand upright on the arc.
            var up = foot.Length > 0 ? new Vec2(-foot.Y, foot.X) / foot.Length * height : new Vec2(0, height);
            vertices[i].Position = left + up;
            vertices[i + 1].Position = right + up;
            vertices[i + 2].Position = right;
            vertices[i + 3].Position = left;
        }
    }

    /// <summary>
    /// X is measured from the middle of the arc, and the point (0, 0) stays put. With width 200,
    /// bend 1 and side -1, (100, 0) lands near (63.7, -63.7).
    /// </summary>
    private static Vec2 OnArc(Vec2 at, float anglePerUnit, float radius, float side)
    {
        var (sin, cos) = MathF.SinCos(anglePerUnit * at.X);
        float r = radius - side * at.Y;
        return (sin * r, side * (radius - cos * r));
    }
}
