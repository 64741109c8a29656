namespace Snoutkin.Content;

/// <summary>Draws pictures that are fetched by their address, and keeps them.</summary>
/// <param name="isSmall">For players, in a format that takes a quarter.</param>
internal sealed class WebPictures(string cache, bool isSmall)
{
    private readonly Kept _kept = new(Path.Combine(cache, isSmall ? "web small" : "web"));

    public byte[] Draw(Picture picture) => _kept.Get(picture.AssetPath, () => PageCache.KeyOf([picture]), () => Baker.ToFile(picture, isSmall));
}
