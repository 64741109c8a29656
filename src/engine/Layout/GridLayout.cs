namespace Snoutkin.Engine;

/// <summary>Children in cells of one size, filled row by row from the upper left, or column by column.</summary>
public sealed class GridLayout : LayoutGroup
{
    private Vec2 _cellSize = new(100, 100), _spacing;
    private int _columns, _rows;
    private bool _columnFirst, _isLastRowCentered;

    public Vec2 CellSize { get => _cellSize; set { _cellSize = value; Mark(); } }
    public Vec2 Spacing { get => _spacing; set { _spacing = value; Mark(); } }

    /// <summary>How many cells stand side by side; 0 for as many as fit, or as the rows leave.</summary>
    public int Columns { get => _columns; set { _columns = value; Mark(); } }
    public int RowCount { get => _rows; set { _rows = value; Mark(); } }

    /// <summary>Fill a column from top to bottom before the next one.</summary>
    public bool ColumnFirst { get => _columnFirst; set { _columnFirst = value; Mark(); } }

    /// <summary>A last row that is not full stands in the middle below the others.</summary>
    public bool IsLastRowCentered { get => _isLastRowCentered; set { _isLastRowCentered = value; Mark(); } }

    private int ColumnsIn(float width)
    {
        int count = Rows.Count;
        if (_columns > 0)
            return _columns;
        if (_rows > 0)
            return Math.Max(1, (count + _rows - 1) / _rows);
        float step = _cellSize.X + _spacing.X;
        return step <= 0 ? Math.Max(1, count) : Math.Max(1, (int)MathF.Floor((width - Padding.Both(0) + _spacing.X + .001f) / step));
    }

    private float Length(int cells, int axis) =>
        Padding.Both(axis) + Math.Max(0, cells * (_cellSize.Along(axis) + _spacing.Along(axis)) - _spacing.Along(axis));

    private protected override SizeWish MeasureRows(int axis)
    {
        int count = Rows.Count;
        if (axis == 0)
        {
            bool isFree = _columns <= 0 && _rows <= 0;
            int preferred = isFree ? (int)MathF.Ceiling(MathF.Sqrt(count)) : Math.Min(count, ColumnsIn(0));
            return new SizeWish(Length(isFree ? Math.Min(1, count) : preferred, 0), Length(preferred, 0), 0);
        }
        int columns = ColumnsIn(Node.Size.X);
        float height = Length(_rows > 0 && _columns <= 0 ? Math.Min(_rows, count) : (count + columns - 1) / columns, 1);
        return new SizeWish(height, height, 0);
    }

    private protected override void ArrangeRows(int axis)
    {
        int count = Rows.Count, columns = ColumnsIn(Node.Size.X), rows = Math.Max(1, (count + columns - 1) / columns);
        int cells = axis == 0 ? Math.Min(columns, count) : rows;
        float start = Padding.Start(axis) + (Node.Size.Along(axis) - Length(cells, axis)) * AlignmentAlong(axis);
        float step = _cellSize.Along(axis) + _spacing.Along(axis);
        float lastRowShift = _isLastRowCentered && !_columnFirst && axis == 0 ? (cells * rows - count) * step / 2 : 0;
        for (int i = 0; i < count; i++)
        {
            var (column, row) = _columnFirst ? (i / rows, i % rows) : (i % columns, i / columns);
            float place = start + (axis == 0 ? column : row) * step;
            Rows[i].SetPlaceAlong(axis, row == rows - 1 ? place + lastRowShift : place, _cellSize.Along(axis));
        }
    }
}
