using System.Numerics;

namespace Snoutkin.Engine;

/// <summary>A point or a size. A single number stands for both parts: <c>node.Scale = 0.4f</c>.</summary>
public readonly record struct Vec2(float X, float Y)
{
    public static readonly Vec2 Zero = new(0, 0);
    public static readonly Vec2 One = new(1, 1);
    public static readonly Vec2 Half = new(.5f, .5f);

    /// <summary>The part along an axis: 0 is level, 1 upright.</summary>
    public float Along(int axis) => axis == 0 ? X : Y;
    public Vec2 With(int axis, float value) => axis == 0 ? new Vec2(value, Y) : new Vec2(X, value);

    public float Length => MathF.Sqrt(X * X + Y * Y);

    public static implicit operator Vec2(float both) => new(both, both);
    public static implicit operator Vec2((float X, float Y) p) => new(p.X, p.Y);
    public static implicit operator Vec2(Vector2 v) => new(v.X, v.Y);
    public static implicit operator Vector2(Vec2 v) => new(v.X, v.Y);

    public static Vec2 operator +(Vec2 a, Vec2 b) => new(a.X + b.X, a.Y + b.Y);
    public static Vec2 operator -(Vec2 a, Vec2 b) => new(a.X - b.X, a.Y - b.Y);
    public static Vec2 operator -(Vec2 a) => new(-a.X, -a.Y);
    public static Vec2 operator *(Vec2 a, Vec2 b) => new(a.X * b.X, a.Y * b.Y);
    public static Vec2 operator *(Vec2 a, float k) => new(a.X * k, a.Y * k);
    public static Vec2 operator *(float k, Vec2 a) => a * k;
    public static Vec2 operator /(Vec2 a, float k) => new(a.X / k, a.Y / k);

    /// <summary>What a record would write by itself contains a Vec2 again, without end.</summary>
    public override string ToString() => FormattableString.Invariant($"({X}, {Y})");

    public static Vec2 Lerp(Vec2 a, Vec2 b, float t) => a + (b - a) * t;
    public static float Distance(Vec2 a, Vec2 b) => (a - b).Length;
}
