namespace Snoutkin.Engine;

/// <summary>Catches taps on its node's rectangle without drawing anything.</summary>
public sealed class HitArea : Component, IHitArea
{
    public bool RaycastTarget { get; set; } = true;

    /// <summary>Makes the area larger than the node on each side, for small buttons.</summary>
    public Border Margin { get; set; }

    public bool Contains(Vec2 world)
    {
        var (r, p) = (Node.Rect, Node.WorldToLocal(world));
        return p.X >= r.X - Margin.Left && p.X < r.Right + Margin.Right && p.Y >= r.Y - Margin.Bottom && p.Y < r.Top + Margin.Top;
    }
}
