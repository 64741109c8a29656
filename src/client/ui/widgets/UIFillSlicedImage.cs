namespace Snoutkin.Client;

public enum SliceFillMethod { Horizontal, Vertical }

/// <summary>How a bar ends where its filling stops: cut off, or with the end of the picture.</summary>
public enum EdgeFillMethod { CutOut, SlicedEdge }

/// <summary>A progress bar: a stretched picture that is drawn up to a share of its length and keeps its ends in shape.</summary>
public sealed class UIFillSlicedImage : OImage
{
    // Grid lines, texture lines, and the grid lines as shares of the rectangle; one picture is made at a time.
    private static readonly Vec2[] s_sVertScratch = new Vec2[4];
    private static readonly Vec2[] s_sUVScratch = new Vec2[4];
    private static readonly Vec2[] s_sFillScratch = new Vec2[4];

    [FromTemplate] private bool m_IsSliceFilled = true;
    private float m_SliceFillAmount = 1;
    [FromTemplate] private SliceFillMethod m_SliceFillMethod;
    [FromTemplate] private bool m_SliceFillCenter = true;
    [FromTemplate] private EdgeFillMethod m_EdgeFillMethod;

    public UIFillSlicedImage() => Type = ImageType.Sliced;

    public bool IsHorizontal => m_SliceFillMethod == SliceFillMethod.Horizontal;

    /// <summary>0 at the left or lower end, 1 at the other.</summary>
    public float sliceFillAmount
    {
        get => m_SliceFillAmount;
        set
        {
            if (m_SliceFillAmount == value)
                return;
            m_SliceFillAmount = value;
            SetVerticesDirty();
        }
    }

    protected override void OnPopulateMesh(Mesh mesh)
    {
        if (Sprite is not { } sprite || !m_IsSliceFilled)
        {
            base.OnPopulateMesh(mesh);
            return;
        }
        var rect = Node.Rect;
        float amount = m_SliceFillAmount;
        if (m_EdgeFillMethod == EdgeFillMethod.SlicedEdge)
            (rect, amount) = WithWholeEnd(rect, sprite.Border);
        if (rect.Width <= 0 || rect.Height <= 0)
            return;
        PlaceLines(sprite, rect);
        for (int x = 0; x < 3; x++)
            for (int y = 0; y < 3; y++)
                if (m_SliceFillCenter || x != 1 || y != 1)
                    AddCell(mesh, x, y, amount);
    }

    /// <summary>The picture as long as the filling, and cut only while both its ends have no room yet.</summary>
    private (Rect Rect, float Amount) WithWholeEnd(Rect rect, Border border)
    {
        bool isHorizontal = IsHorizontal;
        float whole = isHorizontal ? rect.Width : rect.Height, filled = whole * Math.Clamp(m_SliceFillAmount, 0, 1);
        float length = Math.Min(whole, Math.Max(filled, isHorizontal ? border.Left + border.Right : border.Top + border.Bottom));
        if (length <= 0 || filled <= 0)
            return (default, 0);
        return (isHorizontal ? rect with { Width = length } : rect with { Height = length }, filled / length);
    }

    private static void PlaceLines(Sprite sprite, Rect rect)
    {
        var border = sprite.Border;
        float x = Fit(rect.Width, border.Left + border.Right), y = Fit(rect.Height, border.Top + border.Bottom);
        s_sVertScratch[0] = rect.Min;
        s_sVertScratch[1] = rect.Min + new Vec2(border.Left * x, border.Bottom * y);
        s_sVertScratch[2] = rect.Max - new Vec2(border.Right * x, border.Top * y);
        s_sVertScratch[3] = rect.Max;
        float du = (sprite.U1 - sprite.U0) / sprite.Size.X, dv = (sprite.V1 - sprite.V0) / sprite.Size.Y;
        s_sUVScratch[0] = new Vec2(sprite.U0, sprite.V1);
        s_sUVScratch[1] = new Vec2(sprite.U0 + border.Left * du, sprite.V1 - border.Bottom * dv);
        s_sUVScratch[2] = new Vec2(sprite.U1 - border.Right * du, sprite.V0 + border.Top * dv);
        s_sUVScratch[3] = new Vec2(sprite.U1, sprite.V0);
        for (int i = 0; i < 4; i++)
            s_sFillScratch[i] = new Vec2((s_sVertScratch[i].X - rect.X) / rect.Width, (s_sVertScratch[i].Y - rect.Y) / rect.Height);
    }

    /// <summary>Borders that do not fit shrink together.</summary>
    private static float Fit(float size, float borders) => borders > size ? size / borders : 1;

    private void AddCell(Mesh mesh, int x, int y, float amount)
    {
        bool isHorizontal = IsHorizontal;
        var (start, end) = isHorizontal ? (s_sFillScratch[x].X, s_sFillScratch[x + 1].X) : (s_sFillScratch[y].Y, s_sFillScratch[y + 1].Y);
        if (amount < start)
            return;
        float part = amount >= end ? 1 : (amount - start) / (end - start);
        var share = isHorizontal ? new Vec2(part, 1) : new Vec2(1, part);
        var (min, max) = Cell(s_sVertScratch, x, y, share);
        var (uvMin, uvMax) = Cell(s_sUVScratch, x, y, share);
        mesh.Add(min, max, uvMin, uvMax, Color);
    }

    private static (Vec2 Min, Vec2 Max) Cell(Vec2[] lines, int x, int y, Vec2 share)
    {
        var min = new Vec2(lines[x].X, lines[y].Y);
        return (min, min + (new Vec2(lines[x + 1].X, lines[y + 1].Y) - min) * share);
    }
}
