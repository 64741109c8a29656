namespace Snoutkin.Client;

/// <summary>Dresses pictures of a window in the bundle of a skin, which has them under the same names.</summary>
public sealed class SkinUI : Component
{
    public sealed class SkinnedImage
    {
        public Image? skinnedImage;
        public bool needSetNativeSize;
    }

    public string skinKey { get; set; } = "";
    public List<SkinnedImage> SkinnedImgs { get; } = [];
    public List<SkinnedRawImage> SkinnedRawImages { get; } = [];

    public bool IsReady() => SkinUIMgr.Instance.GetSkinUIBundle(SkinUIMgr.Instance.GetSkinName(skinKey)) != null;

    /// <summary>A skin that is not here yet is fetched, and worn from the next call on.</summary>
    public void SetupSkin()
    {
        if (skinKey.Length == 0)
            return;
        if (!IsReady())
        {
            StartRoutine(SkinUIMgr.Instance.DownloadSkinUIBundle(skinKey));
            return;
        }
        foreach (var entry in SkinnedImgs)
        {
            if (entry.skinnedImage?.Sprite is not { } now || SkinUIMgr.Instance.GetSprite(skinKey, now.Name) is not { } sprite)
                continue;
            entry.skinnedImage.Sprite = sprite;
            if (entry.needSetNativeSize)
                entry.skinnedImage.SetNativeSize();
        }
        foreach (var entry in SkinnedRawImages)
            if (entry.rawImage?.Texture is { } now && SkinUIMgr.Instance.GetSprite(skinKey, now.Name) is { } sprite)
                (entry.rawImage.Texture, entry.rawImage.UvRect) = (sprite.Texture, new Rect(sprite.U0, 1 - sprite.V1, sprite.U1 - sprite.U0, sprite.V1 - sprite.V0));
    }
}

public sealed class SkinnedRawImage
{
    public RawImage? rawImage;
}
