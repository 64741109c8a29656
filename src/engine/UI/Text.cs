namespace Snoutkin.Engine;

public enum TextAnchor { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

/// <summary>
/// Shows a text. Its mesh has four corners for each UTF-16 unit that is neither white space nor markup, around the letter's
/// ink; what is drawn follows these corners, so effects may bend and colour them.
/// </summary>
public partial class Text : Graphic, IPreferredSize
{
    private static int _fontVersion;

    private readonly Shaper _shaper = new();
    private readonly TextLines _lines = new(), _measure = new();
    private string _content = "";
    private Font? _font;
    private float _fontSize = 24;
    private int _minSize = 2, _maxSize = 40, _shapedFonts = -1, _placedFonts;
    private bool _bold, _capitals, _richText = true, _wrap, _truncate, _bestFit, _isShaped;
    private TextAnchor _alignment = TextAnchor.MiddleCenter;

    /// <summary>What is written. Tags: size, color, b, quad.</summary>
    public virtual string Content { get => _content; set => SetShape(ref _content, value ?? ""); }

    /// <summary>None stands for the default font.</summary>
    public Font? Font { get => _font; set => SetShape(ref _font, value); }
    public float FontSize { get => _fontSize; set => SetShape(ref _fontSize, value); }
    public bool Bold { get => _bold; set => SetShape(ref _bold, value); }

    /// <summary>Shows small letters as capitals, whatever is written.</summary>
    public bool Capitals { get => _capitals; set => SetShape(ref _capitals, value); }

    /// <summary>Off for whatever players have written.</summary>
    public bool RichText { get => _richText; set => SetShape(ref _richText, value); }

    public TextAnchor Alignment { get => _alignment; set => SetLayout(ref _alignment, value); }

    /// <summary>Begins a new line where the rectangle ends; otherwise lines run on beyond it.</summary>
    public bool Wrap { get => _wrap; set => SetLayout(ref _wrap, value); }

    /// <summary>Leaves out lines below the rectangle.</summary>
    public bool Truncate { get => _truncate; set => SetLayout(ref _truncate, value); }

    /// <summary>Takes the largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> at which all fits into the rectangle.</summary>
    public bool BestFit { get => _bestFit; set => SetLayout(ref _bestFit, value); }
    public int MinSize { get => _minSize; set => SetLayout(ref _minSize, value); }
    public int MaxSize { get => _maxSize; set => SetLayout(ref _maxSize, value); }

    /// <summary>The size of the letters that were drawn last.</summary>
    public float ShownSize => _fontSize * _scale;

    /// <summary>The width of the text in one piece.</summary>
    public float PreferredWidth => Measure(float.PositiveInfinity).X;

    /// <summary>The height that the text needs at the present width.</summary>
    public float PreferredHeight => PreferredHeightAt(Node.Width);

    public float PreferredHeightAt(float width) => Measure(_wrap ? width : float.PositiveInfinity).Y;

    private void SetShape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _isShaped = false;
        SetVerticesDirty();
        SizeWishChanged();
    }

    private void SetLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        SetVerticesDirty();
        SizeWishChanged();
    }

    /// <summary>A colour as texts name it: "red" or "#RRGGBB".</summary>
    public static Color? ColorOf(string name) => Markup.ColorOf(name);

    internal static void FontsChanged() => _fontVersion++;

    /// <summary>The letters that really stand there: an underived text's own content.</summary>
    protected virtual string ShownText => _content;

    private void Shape()
    {
        if (_isShaped && _shapedFonts == _fontVersion)
            return;
        _shaper.Shape(ShownText, _font.IsAlive() ? _font : Font.Default, _fontSize, _bold, _richText, _capitals);
        (_isShaped, _shapedFonts) = (true, _fontVersion);
    }

    private float EmptyHeight => _fontSize * 1.2f;

    private Vec2 Measure(float width)
    {
        Shape();
        _measure.Break(ShownText, _shaper.Units, width, EmptyHeight);
        return new Vec2(_measure.Width, _measure.Height);
    }

    /// <summary>Finds how much the text has to shrink or may grow.</summary>
    private float FitScale(Vec2 room)
    {
        if (!_bestFit || _fontSize <= 0)
            return 1;
        int low = Math.Max(1, _minSize), high = Math.Max(low, _maxSize);
        while (low < high)
        {
            int size = (low + high + 1) / 2;
            float scale = size / _fontSize;
            var need = Measure(_wrap ? room.X / scale : float.PositiveInfinity) * scale;
            if (need.X <= room.X + .01f && need.Y <= room.Y + .01f && !_measure.HasCutWord)
                low = size;
            else
                high = size - 1;
        }
        return low / _fontSize;
    }

    protected override void OnPopulateMesh(Mesh mesh)
    {
        Shape();
        var rect = Node.Rect;
        _scale = FitScale(rect.Size);
        _lines.Break(ShownText, _shaper.Units, _wrap ? rect.Width / _scale : float.PositiveInfinity, EmptyHeight);
        PlaceLines(mesh, rect);
        (_areLettersOld, _placedFonts) = (true, _fontVersion);
    }

    private void PlaceLines(Mesh mesh, Rect rect)
    {
        int shown = ShownLines(rect.Height, out float height);
        int column = (int)_alignment % 3, row = (int)_alignment / 3;
        float y = rect.Top - row * (rect.Height - height) / 2;
        var lines = _lines.All;
        var pen = Vec2.Zero;
        _pens.Clear();
        for (int i = 0; i < lines.Length; i++)
        {
            var line = lines[i];
            float lineHeight = line.Height * _scale;
            // Capitals stand in the middle of their line. What is left out stands, without any size, where the text stops.
            if (i < shown)
                pen = new Vec2(rect.X + column * (rect.Width - line.Width * _scale) / 2, y - (lineHeight + CapHeight * _fontSize * _scale) / 2);
            for (int n = line.Start; n < line.End; n++)
                pen = PlaceUnit(mesh, n, pen, isCut: i >= shown);
            y -= lineHeight;
        }
    }

    private float CapHeight => (_font.IsAlive() ? _font : Font.Default)?.Face.CapHeight ?? .7f;

    private int ShownLines(float room, out float height)
    {
        var lines = _lines.All;
        height = 0;
        for (int i = 0; i < lines.Length; i++)
        {
            float next = height + lines[i].Height * _scale;
            if (_truncate && i > 0 && next > room + .5f)
                return i;
            height = next;
        }
        return lines.Length;
    }

    /// <returns>Where the next unit begins.</returns>
    private Vec2 PlaceUnit(Mesh mesh, int index, Vec2 pen, bool isCut)
    {
        ref readonly var unit = ref _shaper.Units[index];
        if (unit.Kind is UnitKind.Markup or UnitKind.NewLine)
            return pen;
        if (unit.Kind != UnitKind.Space)
        {
            var color = _shaper.Styles[unit.Style].Color is { } own ? own.WithAlpha(own.A * Color.A) : Color;
            Vec2 min = pen, max = pen;
            if (!isCut)
                (min, max) = (pen + new Vec2(unit.InkLeft, unit.InkBottom) * _scale, pen + new Vec2(unit.InkRight, unit.InkTop) * _scale);
            mesh.Add(min, max, Vec2.Zero, Vec2.Zero, color);
            _pens.Add(new LetterPlace(isCut ? -1 : index, pen));
        }
        return isCut ? pen : pen + new Vec2(unit.Advance * _scale, 0);
    }
}
