/*
 * Exchanges single pictures of the built wheel for those of the current skin. InitSkinParts has to
 * run first to find the nodes; SetupSkin then loads their sprites one after the other.
 * CreateWheelGo waits for both before the view counts as ready.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A picture of the wheel that a skin may replace.</summary>
public sealed record WheelViewPart(string spriteName, Node transform);

// The pictures that a skin replaces.
public sealed partial class WheelView
{
    /// <summary>
    /// Paths start at the wheel's root. A part that a template lacks is skipped, and two nodes may
    /// share one sprite, as wheel_item does.
    /// </summary>
    private static readonly (string Path, string SpriteName)[] SkinParts =
    [
        ("BackNode/Image", "wheel_top_back"),
        ("BackNode/Image (1)", "wheel_item"),
        ("BackNode/Image (2)", "wheel_item"),
        ("CashkingNode/Image", "cashking_bg"),
        ("DiscBackNode/Image", "wheel_disc_back"),
        ("DiscNode/WheelDiscNode/Image", "wheel_bg"),
        ("PointerNode/Icon", "wheel_icon"),
        ("BackNode/BGBoard", "cashking_bg2"),
    ];

    private readonly Dictionary<Node, WheelViewPart> _dict = [];

    private void InitSkinParts(Node wheel)
    {
        foreach (var (path, spriteName) in SkinParts)
            if (wheel.Find(path) is { } part)
                _dict[part] = new WheelViewPart(spriteName, part);
    }

    private IEnumerator SetupSkin()
    {
        // Without a skin template the pictures of the built wheel stay untouched.
        if (WheelAssetsMgr.Instance is not { } skins || !skins.CheckSkinTemplateExists())
            yield break;
        foreach (var part in _dict.Values)
        {
            string path = "Remote/Wheel/" + skins.wheelSkinId + "/Textures/" + part.spriteName;
            Debug.Log("[WheelView] " + path);
            yield return WheelAssetsMgr.LoadSprite(path, sprite =>
            {
                if (part.transform.Get<Image>() is not { } image)
                    return;
                image.Sprite = sprite;
                // A null sprite switches the image off instead of leaving the old picture.
                image.Enabled = sprite != null;
                // Must follow the assignment, since the size is taken from the new sprite.
                image.SetNativeSize();
            });
        }
    }
}
