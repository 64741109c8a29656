using System.Globalization;

namespace Snoutkin.Engine;

/// <summary>Four distances from the sides of a rectangle. One number stands for all of them, two for level and upright.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }

    internal float Start(int axis) => axis == 0 ? Left : Top;
    internal float Both(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>Reads "left top right bottom", "level upright" or one number for all.</summary>
    public static Edges Parse(string text)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var n = Array.ConvertAll(parts, static p => float.Parse(p, CultureInfo.InvariantCulture));
        return n.Length switch
        {
            1 => new Edges(n[0]),
            2 => new Edges(n[0], n[1], n[0], n[1]),
            4 => new Edges(n[0], n[1], n[2], n[3]),
            _ => throw new FormatException($"\"{text}\" needs one, two or four numbers"),
        };
    }
}
