namespace Snoutkin.Client;

/// <summary>
/// The game's picture component. On platforms that keep the transparency of an atlas in a texture of its own, it knows which
/// one belongs to its picture.
/// </summary>
public class OImage : Image
{
    /// <summary>The atlas that the picture comes from.</summary>
    [FromTemplate] protected string _atlasTag = "";
    private Texture? _alphaTexture;

    public override Sprite? Sprite
    {
        get => base.Sprite;
        set
        {
            base.Sprite = value;
            if (value != null && AlphaSplitSettings.AllowAlphaSplitForCurrentPlatform())
                AutoFindSetAlphaTexture();
        }
    }

    /// <summary>Only pictures from an atlas are stored that way; a picture of its own covers its whole texture.</summary>
    public bool IsAlphaSplitSupported() => AlphaSplitSettings.AllowAlphaSplitForCurrentPlatform()
        && Sprite is { IsGone: false } sprite && (sprite.U0, sprite.V0, sprite.U1, sprite.V1) != (0, 0, 1, 1);

    public void AutoSetAlphaTexture()
    {
        if (_alphaTexture == null && IsAlphaSplitSupported())
            AutoFindSetAlphaTexture();
    }

    public void AutoFindSetAlphaTexture()
    {
        if (Sprite is { } sprite && OImageAlphaSpriteHolder.GetAlphaTexture(sprite.Texture.Name) is { } found)
            _alphaTexture = found;
    }

    public static void CheckAndAutoSetAlphaTextureStatic(Image? image) => (image as OImage)?.AutoSetAlphaTexture();

    public void DuplicateAlphaTextureTo(Image? image)
    {
        if (image is OImage other && _alphaTexture != null)
            other._alphaTexture = _alphaTexture;
    }

    /// <param name="alphaTextureHolder">An image that only carries the texture.</param>
    public static void AddCommonAlphaTexture(OImage? alphaTextureHolder)
    {
        if (alphaTextureHolder?._alphaTexture is { } texture)
            OImageAlphaSpriteHolder.AddAlphaTextureByName(texture.Name.Replace(".png", ""), texture);
    }

    public static void RemoveCommonAlphaTexture(OImage? alphaTextureHolder) =>
        OImageAlphaSpriteHolder.RemoveAlphaTexture(alphaTextureHolder?._alphaTexture);
}
