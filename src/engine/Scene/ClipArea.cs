namespace Snoutkin.Engine;

/// <summary>Cuts off what lies under its node and outside its area, for the eye and for the pointer.</summary>
public abstract class ClipArea : Component
{
    /// <summary>The next such area further up, as of the last walk through the scene.</summary>
    public ClipArea? Outer { get; internal set; }

    /// <summary>Whether a point of the world lies inside.</summary>
    public virtual bool Contains(Vec2 world) => Node.Rect.Contains(Node.WorldToLocal(world));
}
