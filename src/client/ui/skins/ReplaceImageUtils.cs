/*
 * ReplaceHandle looks up the name of each listed picture's present sprite in the atlas and puts on
 * the sprite found there; without an atlas or a match, the picture stays as it is.
 */
namespace Snoutkin.Client;

/// <summary>Gives a view's pictures their namesakes from another atlas.</summary>
public sealed class ReplaceImageUtils : Component
{
    public sealed class ReplaceImage
    {
        public Image? skinnedImage;
    }

    public List<ReplaceImage> _skinnedImgs = [];
    [FromTemplate] private SpriteAtlas? _atlas;

    public void ReplaceHandle()
    {
        foreach (var entry in _skinnedImgs)
            if (entry.skinnedImage is { } image && _atlas?.Get(image.Sprite?.Name) is { } sprite)
                image.Sprite = sprite;
    }
}
