namespace Snoutkin.Content;

/// <summary>Draws pictures that are fetched by their address, and keeps them.</summary>
/// <param name="isForPlayers">In a format that takes a quarter.</param>
internal sealed class WebPictures(string cache, bool isForPlayers)
{
    private readonly Kept _kept = new(Path.Combine(cache, isForPlayers ? "web for players" : "web"));

    public byte[] Draw(Picture picture) => _kept.Get(picture.AssetPath, () => PageCache.KeyOf([picture]), () => Baker.ToFile(picture, isForPlayers));
}
