namespace Snoutkin.Engine;

/// <summary>Nine places in a rectangle, row by row from the upper left.</summary>
public enum Corner9 { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

/// <summary>
/// Gives its active children their places, from the upper left corner, and knows how much room they take.
/// It works when something has changed, before the picture is drawn or in <see cref="Layout.Now"/>.
/// </summary>
public abstract class LayoutGroup : Component
{
    private Border _padding;
    private Corner9 _alignment;
    private SizeWish _wishX, _wishY;
    private Vec2 _arrangedSize = new(-1, -1);

    protected readonly List<Node> Rows = [];

    public Border Padding { get => _padding; set { _padding = value; Mark(); } }
    public Corner9 Alignment { get => _alignment; set { _alignment = value; Mark(); } }

    internal SizeWish Wish(int axis) => axis == 0 ? _wishX : _wishY;

    internal void Measure(int axis)
    {
        Rows.Clear();
        var children = Node.ChildList;
        for (int i = 0; i < children.Count; i++)
            if (TakesPart(children[i]))
                Rows.Add(children[i]);
        var wish = MeasureRows(axis);
        if (axis == 0)
            _wishX = wish;
        else
            _wishY = wish;
    }

    internal void Arrange(int axis)
    {
        ArrangeRows(axis);
        _arrangedSize = Node.Size;
    }

    private protected abstract SizeWish MeasureRows(int axis);
    private protected abstract void ArrangeRows(int axis);

    private static bool TakesPart(Node child) => child.ActiveSelf && child.Get<LayoutElement>() is not { Enabled: true, IgnoreLayout: true };

    /// <summary>0 at the left or top, 1 at the right or bottom.</summary>
    protected float AlignmentAlong(int axis) => (axis == 0 ? (int)_alignment % 3 : (int)_alignment / 3) * .5f;

    protected void Mark()
    {
        if (Node != null!)
            Layout.Changed(Node);
    }

    protected internal override void OnEnable() => Mark();

    protected internal override void OnSizeChanged()
    {
        // A size given by the layout above has been used already.
        if (Node.Size != _arrangedSize)
            Mark();
    }
}
