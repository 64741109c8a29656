namespace Snoutkin.Client;

/// <summary>Turns its object for as long as it is shown. A turn about the upright or level axis looks like that of a card.</summary>
public sealed class AutoRotation : Component
{
    /// <summary>Degrees a frame, counter-clockwise.</summary>
    public Angles eulerAnglesVelocity;

    protected override void Update()
    {
        var (x, y, z) = eulerAnglesVelocity;
        if (x != 0)
            Node.TurnX = (Node.TurnX + x) % 360;
        if (y != 0)
            Node.TurnY = (Node.TurnY + y) % 360;
        if (z != 0)
            Node.Rotation = (Node.Rotation + z) % 360;
    }
}

/// <summary>Degrees about the level, the upright and the forward axis.</summary>
public readonly record struct Angles(float X, float Y, float Z)
{
    /// <summary>Reads three numbers, or one for the forward axis, about which almost everything turns.</summary>
    public static Angles Parse(string text)
    {
        float[] numbers = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, System.Globalization.CultureInfo.InvariantCulture))];
        return numbers switch
        {
            [var z] => new Angles(0, 0, z),
            [var x, var y, var z] => new Angles(x, y, z),
            _ => throw new FormatException($"\"{text}\" is neither one number nor three"),
        };
    }
}
