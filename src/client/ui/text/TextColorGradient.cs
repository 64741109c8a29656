/*
 * Colours the vertices first and then lets Bend move them, so both effects share one pass; with a
 * bend of 0 only the colours change. The constructor makes the arc span the letters, not the
 * rectangle.
 */
namespace Snoutkin.Client;

/// <summary>Colours a text from one colour to another, along the line or down its letters; it can bend it too.</summary>
public sealed class TextColorGradient : TextBend
{
    public enum ColorDirection { horizontal = 0, vertical = 1, none = 2 }

    private ColorDirection _direction = ColorDirection.none;
    private Color _color0 = Color.White, _color1 = Color.Black;

    public TextColorGradient() => _readSizeFromTransform = false;

    public ColorDirection direction { get => _direction; set => Set(ref _direction, value); }
    public Color color0 { get => _color0; set => Set(ref _color0, value); }
    public Color color1 { get => _color1; set => Set(ref _color1, value); }

    public override void ModifyMesh(Span<Vertex> vertices)
    {
        for (int i = 0; i < vertices.Length; i++)
        {
            // The share goes by vertex index, not position: two letters run from 0/8 to 7/8. Down
            // the letters, i & 2 is 0 for the upper corners 0 and 1.
            if (_direction == ColorDirection.horizontal)
                vertices[i].Color = Color.Lerp(_color0, _color1, (float)i / vertices.Length);
            else if (_direction == ColorDirection.vertical)
                vertices[i].Color = (i & 2) == 0 ? _color0 : _color1;
        }
        Bend(vertices);
    }
}
