namespace Snoutkin.Engine;

/// <summary>Widths along the four edges, in canvas units: what keeps its size when a picture is stretched, or what a layout leaves free.</summary>
public readonly record struct Border(float Left, float Top, float Right, float Bottom)
{
    public bool IsEmpty => Left <= 0 && Top <= 0 && Right <= 0 && Bottom <= 0;

    internal float Start(int axis) => axis == 0 ? Left : Top;
    internal float Both(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>Reads "left top right bottom", "sides ends", or one number for all.</summary>
    public static Border Parse(string text) => TemplateValues.Numbers(text) switch
    {
        [var all] => new Border(all, all, all, all),
        [var sides, var ends] => new Border(sides, ends, sides, ends),
        [var left, var top, var right, var bottom] => new Border(left, top, right, bottom),
        _ => throw new FormatException($"\"{text}\" is not one, two or four numbers"),
    };
}

/// <summary>One picture: a part of a texture and its size in canvas units.</summary>
public sealed class Sprite(string name, Texture texture, float u0, float v0, float u1, float v1, Vec2 size) : Asset(name)
{
    public Texture Texture { get; } = texture;

    /// <summary>Left, upper, right and lower edge as shares of the texture, from its upper left corner.</summary>
    public float U0 { get; } = u0;
    public float V0 { get; } = v0;
    public float U1 { get; } = u1;
    public float V1 { get; } = v1;

    public Vec2 Size { get; } = size;
    public Border Border { get; init; }
    public Vec2 Pivot { get; init; } = Vec2.Half;

    /// <summary>Nothing can be drawn from it: it, or the texture under it, is gone.</summary>
    public bool IsGone => IsDestroyed || Texture.IsDestroyed;

    /// <summary>A part of this picture as a picture of its own.</summary>
    /// <param name="part">In canvas units, from the lower left corner.</param>
    public Sprite Cut(Rect part)
    {
        float du = (U1 - U0) / Size.X, dv = (V1 - V0) / Size.Y;
        return new Sprite(Name, Texture, U0 + part.X * du, V1 - part.Top * dv, U0 + part.Right * du, V1 - part.Y * dv, part.Size);
    }

    /// <summary>A picture with a texture of its own, such as a downloaded one.</summary>
    public static Sprite Of(string name, Pixels pixels, float pixelsPerUnit = 1) =>
        new(name, new Texture(name, pixels), 0, 0, 1, 1, new Vec2(pixels.Width, pixels.Height) / pixelsPerUnit);

    /// <summary>A whole texture whose pixels are there, one canvas unit each.</summary>
    public static Sprite Of(Texture texture, string? name = null, Border border = default) =>
        new(name ?? texture.Name, texture, 0, 0, 1, 1, new Vec2(texture.Pixels?.Width ?? 0, texture.Pixels?.Height ?? 0)) { Border = border };
}
