using System.Globalization;

namespace Snoutkin.Client;

public enum RichTextTagType { None, Underline, Quad }

/// <summary>A stretch of a rich text that means more than its letters.</summary>
public abstract class RichTextTag
{
    public int startIndex;
    public int endIndex;

    /// <summary>The first corners of its first and last letter.</summary>
    public int startVertex;
    public int endVertex;

    public abstract RichTextTagType tagType { get; }

    /// <summary>Takes one parameter of the markup; names that it does not know mean nothing.</summary>
    public abstract void SetValue(string key, string value);

    protected static float Number(string value) =>
        float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0;
}

public static class QuadTypes
{
    public const string Image = "image";
    public const string Prefab = "prefab";
}

/// <summary>Where a quad's picture or object comes from.</summary>
public static class QuadAssetTypes
{
    public const string ObjectCache = "objCache";
    public const string Url = "url";
    public const string DynamicalIcon = "dynamical";
    public const string GloablAssets = "globalAssets";
}

/// <summary>A picture or object between the letters, for which an empty box keeps the room.</summary>
public sealed class QuadTag : RichTextTag
{
    public string id = "";
    public string assetId = "";
    public string subType = "";
    public string assetType = QuadAssetTypes.ObjectCache;
    public float scale = 1;
    public float width = 1;
    public float height = 1;
    public float fontSize = 1;
    public float widthScale = 0.5f;
    public float heightScale = 0.5f;

    /// <summary>The middle of the box, from the middle of the text's rectangle.</summary>
    public Vec2 position;

    /// <summary>How far the text has shrunk to fit its rectangle, and the quad with it.</summary>
    public float shrink = 1;
    public Node? holderObject;
    public bool canShow;

    public override RichTextTagType tagType => RichTextTagType.Quad;

    public override void SetValue(string key, string value)
    {
        switch (key)
        {
            case "id": id = value; break;
            case "w": width = Number(value); break;
            case "h": height = Number(value); break;
            case "assetId": assetId = value; break;
            case "scale": scale = Number(value); break;
            case "assetType": assetType = value; break;
        }
    }

    /// <summary>The box that takes its place among the letters.</summary>
    public string GetTagText() =>
        string.Create(CultureInfo.InvariantCulture, $"<quad size={fontSize} width={widthScale} height={heightScale}/>");

    /// <summary>One letter high, and as wide as the picture's shape asks for.</summary>
    public void FiguralQuadParam(float letterSize)
    {
        float shape = height > 0 && width > 0 ? width / height : 1;
        (fontSize, height, width) = (letterSize, letterSize, letterSize * shape);
        (widthScale, heightScale) = (MathF.Round(shape, 2), 1);
    }

    /// <summary>Letters reach below the line on which the box stands.</summary>
    public Vec2 GetHolderPosition() => holderObject == null
        ? Vec2.Zero
        : position + position * (holderObject.Pivot - Vec2.Half) - (0, fontSize * shrink / 7);

    /// <summary>Pictures fill their box; objects keep the size they were made with.</summary>
    public Vec2 GetHolderScale() => subType == QuadTypes.Image && holderObject is { Height: > 0 } holder
        ? scale * shrink * height / holder.Height
        : scale * shrink;
}
