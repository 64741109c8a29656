namespace Snoutkin.Client;

/// <summary>A line under some letters. With an event's name, the letters can be tapped.</summary>
public sealed class RichTextUnderlineTag : RichTextTag
{
    public Color color = new(0, 0, 1);
    public float height = 1;
    public string eventName = "";
    public string eventParameter = "";

    public override RichTextTagType tagType => RichTextTagType.Underline;

    public override void SetValue(string key, string value)
    {
        switch (key)
        {
            case "c": color = Text.ColorOf(value) ?? color; break;
            case "h": height = Number(value); break;
            case "n": eventName = value; break;
            case "p": eventParameter = value; break;
        }
    }
}

/// <summary>The part of an underline that stands on one line of the text.</summary>
public sealed class RichTextUnderlineImageInfo
{
    public Vec2 size;

    /// <summary>Its middle, from the middle of the text's rectangle.</summary>
    public Vec2 position;
    public Color color;
    public Image? lineObject;
}

/// <summary>Where a tap means an event, in the text's own units.</summary>
public readonly record struct RichTextEvent(Rect rect, string name, string parameter);
