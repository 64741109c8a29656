/*
 * Collects the placing attributes of one template element and writes them to every node made from
 * it. Set parses and stores one attribute at a time, and Apply works out size and position only
 * when a node is made, so the order of the attributes does not matter. Text that cannot be read
 * throws a FormatException.
 */
namespace Snoutkin.Engine;

/// <summary>
/// The attributes that place a node: anchor, pos, size, margin, pivot, scale, rotation. Anchors are words ("top left",
/// "fill", "fill top") or two or four numbers.
/// </summary>
internal sealed class NodePlace
{
    /// <summary>
    /// An element without attributes gets a point anchor and a pivot in the middle of the parent
    /// and itself, at scale one.
    /// </summary>
    private Vec2 _anchorMin = Vec2.Half, _anchorMax = Vec2.Half, _pivot = Vec2.Half;
    private Vec2 _position, _scale = Vec2.One;
    private Vec2? _size;
    private float _rotation;
    private Border? _margin;

    public static readonly HashSet<string> Names = ["anchor", "pos", "size", "margin", "pivot", "scale", "rotation"];

    /// <summary>A picture's own size, for nodes that say none.</summary>
    public Vec2? NativeSize { get; set; }

    /// <summary>
    /// A name outside Names falls through without effect, so callers check Names first.
    /// </summary>
    public void Set(string name, string text)
    {
        switch (name)
        {
            case "anchor": (_anchorMin, _anchorMax) = Anchor(text); break;
            case "pos": _position = TemplateValues.Point(text); break;
            case "size": _size = TemplateValues.Point(text); break;
            case "margin": _margin = Border.Parse(text); break;
            case "pivot": _pivot = Words(text) ?? TemplateValues.Point(text); break;
            case "scale": _scale = TemplateValues.Point(text); break;
            case "rotation": _rotation = TemplateValues.Number(text); break;
        }
    }

    public void Apply(Node node)
    {
        (node.AnchorMin, node.AnchorMax, node.Pivot, node.Scale, node.Rotation) = (_anchorMin, _anchorMax, _pivot, _scale, _rotation);
        // The picture's size counts only for a point anchor. Where the anchors differ, SizeDelta
        // is added to the stretched side, so zero means an exact fit.
        var size = _size ?? (_anchorMin == _anchorMax ? NativeSize ?? Vec2.Zero : Vec2.Zero);
        var position = _position;
        if (_margin is { } m)
        {
            // Margins count where the node stretches; along a fixed side its own size and place hold.
            if (_anchorMin.X != _anchorMax.X)
                (size, position) = ((-m.Left - m.Right, size.Y), (position.X + m.Left * (1 - _pivot.X) - m.Right * _pivot.X, position.Y));
            // Y goes up. With top 10, bottom 30 and pivot .5, SizeDelta.Y is -40 and the position
            // moves by 30 * .5 - 10 * .5 = 10, which leaves the wider gap below.
            if (_anchorMin.Y != _anchorMax.Y)
                (size, position) = ((size.X, -m.Top - m.Bottom), (position.X, position.Y + m.Bottom * (1 - _pivot.Y) - m.Top * _pivot.Y));
        }
        (node.SizeDelta, node.AnchoredPosition) = (size, position);
    }

    private static (Vec2, Vec2) Anchor(string text)
    {
        // Has to come before Words, which would throw on "fill" as an unknown word.
        if (text.StartsWith("fill", StringComparison.Ordinal))
        {
            return text["fill".Length..].Trim() switch
            {
                "" => (Vec2.Zero, Vec2.One),
                "top" => ((0, 1), (1, 1)),
                "middle" => ((0, .5f), (1, .5f)),
                "bottom" => ((0, 0), (1, 0)),
                "left" => ((0, 0), (0, 1)),
                "center" => ((.5f, 0), (.5f, 1)),
                "right" => ((1, 0), (1, 1)),
                _ => throw new FormatException($"\"{text}\" is no anchor"),
            };
        }
        if (Words(text) is { } point)
            return (point, point);
        // Two numbers make a point, four are the minimum corner and then the maximum; any other
        // count is refused.
        return TemplateValues.Numbers(text) switch
        {
            [var x, var y] => ((x, y), (x, y)),
            [var x0, var y0, var x1, var y1] => ((x0, y0), (x1, y1)),
            _ => throw new FormatException($"\"{text}\" is no anchor"),
        };
    }

    /// <summary>"top left", "right", "center"; none when it is numbers.</summary>
    private static Vec2? Words(string text)
    {
        // Null sends the caller on to read numbers; text that begins with a letter is held to the
        // known words.
        if (text.Length == 0 || !char.IsLetter(text[0]))
            return null;
        var point = Vec2.Half;
        foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Each word changes one axis and keeps the other: "top left" goes from (.5, .5) to
            // (.5, 1) to (0, 1), and "top" alone stays centred in X.
            point = word switch
            {
                "left" => (0, point.Y),
                "right" => (1, point.Y),
                "top" => (point.X, 1),
                "bottom" => (point.X, 0),
                "center" => point,
                _ => throw new FormatException($"\"{word}\" is none of left, right, top, bottom, center"),
            };
        }
        return point;
    }
}
