/*
 * SetupSkin swaps the listed pictures for downloaded textures held by SkinUIMgr. While the set for
 * the skin is incomplete it only starts the download and returns, so it has to be called again
 * once the pictures are there. The name on the present sprite or texture is the search key, and
 * replacements carry it on.
 */
namespace Snoutkin.Client;

/// <summary>Dresses pictures of a window in single pictures from the content server.</summary>
public sealed class SkinUIImage : Component
{
    public sealed class SkinImage
    {
        public Image? skinnedImage;
        public bool needSetNativeSize;

        /// <summary>What keeps its size when the new picture is stretched.</summary>
        public Border spriteBorder;
    }

    public string skinKey { get; set; } = "";
    public List<SkinImage> SkinnedImgs { get; } = [];
    public List<SkinnedRawImage> SkinnedRawImages { get; } = [];

    public bool IsReady(string skinKey) => SkinUIMgr.Instance.IsSkinUIImagesReady(SkinUIMgr.Instance.GetSkinName(skinKey));

    /// <summary>
    /// With skin "winter" in force, "Banner" gives "winter_Banner", the form of the keys in
    /// SkinUIImages.
    /// </summary>
    public string GetImageName(string name) => SkinUIMgr.Instance.GetSkinName(skinKey) + "_" + name;

    public void SetupSkin()
    {
        if (skinKey.Length == 0)
            return;
        // Also false when no skin is in force; the routine then ends without fetching.
        if (!IsReady(skinKey))
        {
            StartRoutine(SkinUIMgr.Instance.DownloadSkinUIImage(skinKey));
            return;
        }
        foreach (var entry in SkinnedImgs)
        {
            if (entry.skinnedImage?.Sprite is not { } now || Find(now.Name) is not { } texture)
                continue;
            entry.skinnedImage.Sprite = Sprite.Of(texture, now.Name, entry.spriteBorder);
            if (entry.needSetNativeSize)
                entry.skinnedImage.SetNativeSize();
        }
        // A new texture is built around the pixels so that it bears the old name, by which the
        // next call searches.
        foreach (var entry in SkinnedRawImages)
            if (entry.rawImage?.Texture is { } now && Find(now.Name) is { Pixels: { } pixels })
                entry.rawImage.Texture = new Texture(now.Name, pixels);
    }

    private Texture? Find(string name)
    {
        var texture = SkinUIMgr.Instance.SkinUIImages.GetValueOrDefault(GetImageName(name));
        Debug.LogWarning($"[SkinUIImage] {name} {(texture != null ? "set" : "not found!")}");
        return texture;
    }
}
