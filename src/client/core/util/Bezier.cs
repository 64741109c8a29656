namespace Snoutkin.Client;

/// <summary>Points on curves with three to five control points, for things that fly to their place.</summary>
public static class Bezier
{
    public static Vec2 GetPoint(Vec2 p0, Vec2 p1, Vec2 p2, float t) => Engine.Bezier.At([p0, p1, p2], t);
    public static Vec2 GetPoint(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float t) => Engine.Bezier.At([p0, p1, p2, p3], t);
    public static Vec2 GetPoint(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4, float t) => Engine.Bezier.At([p0, p1, p2, p3, p4], t);
}
