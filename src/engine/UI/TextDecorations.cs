namespace Snoutkin.Engine;

/// <summary>Stands beside a text and changes how its letters are painted.</summary>
public abstract class TextDecoration : Component
{
    private Color _color = Color.Black;

    public Color Color { get => _color; set => Set(ref _color, value); }

    protected internal override void OnEnable() => Changed();
    protected internal override void OnDisable() => Changed();

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }

    private void Changed() => Node?.Get<Text>()?.SetVerticesDirty();
}

/// <summary>A line around the letters, painted under their faces.</summary>
public sealed class Outline : TextDecoration
{
    private float? _width;

    /// <summary>The whole line, half of it outside the letter's edge. None: as wide as suits the letters.</summary>
    public float? Width { get => _width; set => Set(ref _width, value); }

    /// <param name="scale">How far the text was shrunk to fit; a fixed width shrinks with it.</param>
    internal float WidthFor(float size, float scale) => _width * scale ?? .2f * size + 1.8f;
}

/// <summary>The text once more behind itself: a shadow, or the thickness of its letters.</summary>
public sealed class Shadow : TextDecoration
{
    private Vec2? _distance;

    /// <summary>None: a little lower, as suits the letters.</summary>
    public Vec2? Distance { get => _distance; set => Set(ref _distance, value); }

    internal Vec2 DistanceFor(float size) => _distance ?? new Vec2(0, -.07f * size - 1);
}

/// <summary>Colours the faces from the top of their line, above the capitals, down to its lower end.</summary>
public sealed class Gradient : TextDecoration
{
    /// <summary>Where the line's ends lie when the base line is 0 and the top of the capitals 1.</summary>
    private const float LineTop = 1.1f, LineBottom = -.1f;

    private Color _top = Color.White, _bottom = Color.White;
    private Color? _middle;

    public Color Top { get => _top; set => Set(ref _top, value); }
    public Color? Middle { get => _middle; set => Set(ref _middle, value); }
    public Color Bottom { get => _bottom; set => Set(ref _bottom, value); }

    internal const float MiddleHeight = (LineTop + LineBottom) / 2;

    /// <param name="height">0 on the base line, 1 at the top of the capitals.</param>
    internal Color At(float height)
    {
        height = Math.Clamp((height - LineBottom) / (LineTop - LineBottom), 0, 1);
        if (_middle is not { } middle)
            return Color.Lerp(_bottom, _top, height);
        return height < .5f ? Color.Lerp(_bottom, middle, height * 2) : Color.Lerp(middle, _top, height * 2 - 1);
    }
}
