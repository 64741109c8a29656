namespace Snoutkin.Engine;

public enum ImageType { Simple, Sliced, Tiled, Filled }
public enum FillMethod { Horizontal, Vertical, Radial }
public enum FillOrigin { Left, Right, Bottom, Top }

/// <summary>
/// Shows a sprite over its node's rectangle; without one, a plain coloured rectangle.
/// With neither sprite nor colour nothing is seen: the picture is still to come.
/// </summary>
public class Image : Graphic, IPreferredSize
{
    private Sprite? _sprite;
    private ImageType _type;
    private FillMethod _fillMethod;
    private FillOrigin _fillOrigin;
    private float _fillAmount = 1;
    private bool _clockwise = true, _round;
    private Vec2 _flow;

    public virtual Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (ReferenceEquals(_sprite, value))
                return;
            _sprite = value;
            SetVerticesDirty();
            SizeWishChanged();
        }
    }

    /// <summary>Sliced needs borders in the sprite; without them it is drawn like a simple one.</summary>
    public ImageType Type { get => _type; set { _type = value; SetVerticesDirty(); } }

    public FillMethod FillMethod { get => _fillMethod; set { _fillMethod = value; SetVerticesDirty(); } }

    /// <summary>Where the filling begins.</summary>
    public FillOrigin FillOrigin { get => _fillOrigin; set { _fillOrigin = value; SetVerticesDirty(); } }

    /// <summary>For <see cref="FillMethod.Radial"/>.</summary>
    public bool Clockwise { get => _clockwise; set { _clockwise = value; SetVerticesDirty(); } }

    /// <summary>Cuts a simple image to the disc inside its rectangle: portraits.</summary>
    public bool Round { get => _round; set { _round = value; SetVerticesDirty(); } }

    /// <summary>How fast the tiles of a tiled image drift, in canvas units a second.</summary>
    public Vec2 Flow { get => _flow; set { _flow = value; SetVerticesDirty(); } }

    /// <summary>The visible share of a filled image, 0 to 1.</summary>
    public float FillAmount
    {
        get => _fillAmount;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_fillAmount == value)
                return;
            _fillAmount = value;
            SetVerticesDirty();
        }
    }

    /// <summary>The picture's own size; one that is made to be stretched asks for nothing.</summary>
    public float PreferredWidth => IsStretched ? 0 : Sprite!.Size.X;
    public float PreferredHeight => IsStretched ? 0 : Sprite!.Size.Y;
    private bool IsStretched => _type is ImageType.Sliced or ImageType.Tiled || Sprite == null;

    public void SetNativeSize()
    {
        if (Sprite is { } sprite)
            Node.SetSize(sprite.Size);
    }

    protected override void OnPopulateMesh(Mesh mesh)
    {
        var (sprite, rect) = (Sprite, Node.Rect);
        if (sprite == null)
        {
            mesh.Add(rect.Min, rect.Max, Vec2.Half, Vec2.Half, Color);
            return;
        }
        switch (_type)
        {
            case ImageType.Sliced when !sprite.Border.IsEmpty:
                ImageMesh.Sliced(mesh, sprite, rect, Color);
                break;
            case ImageType.Tiled:
                ImageMesh.Tiled(mesh, sprite, rect, Color, _flow * (float)(GameTime.Now % 1000));
                break;
            case ImageType.Filled when _fillMethod == FillMethod.Radial:
                ImageMesh.Radial(mesh, sprite, rect, Color, _fillAmount, _fillOrigin, _clockwise);
                break;
            case ImageType.Filled when !sprite.Border.IsEmpty:
                // A bar with round ends keeps them at every length.
                if (_fillAmount > 0)
                    ImageMesh.Sliced(mesh, sprite, ImageMesh.Part(rect, _fillAmount, _fillMethod, _fillOrigin), Color);
                break;
            case ImageType.Filled:
                ImageMesh.Straight(mesh, sprite, rect, Color, _fillAmount, _fillMethod, _fillOrigin);
                break;
            case ImageType.Simple when _round:
                ImageMesh.Disc(mesh, sprite, rect, Color);
                break;
            default:
                mesh.Add(rect.Min, rect.Max, new Vec2(sprite.U0, sprite.V1), new Vec2(sprite.U1, sprite.V0), Color);
                break;
        }
    }

    internal override void Draw(Painter painter)
    {
        var sprite = Sprite;
        if (sprite is { IsGone: true } || sprite == null && !HasColor)
            return;
        if (_flow != Vec2.Zero)
            SetVerticesDirty();
        Rebuild();
        painter.Draw(Mesh.Vertices, sprite?.Texture, sprite == null ? 4 : TextureWidth(sprite));
    }

    private float TextureWidth(Sprite sprite)
    {
        float width = _type is ImageType.Sliced or ImageType.Tiled || _type == ImageType.Filled && !sprite.Border.IsEmpty ? sprite.Size.X : Node.Width;
        return width / Math.Max(sprite.U1 - sprite.U0, 1e-6f);
    }
}
