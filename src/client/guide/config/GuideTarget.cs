namespace Snoutkin.Client;

/// <summary>A control that has made itself known to the guides.</summary>
public sealed class GuideTarget(Node transform, TargetConfigItem configItem)
{
    public readonly Node transform = transform;
    public readonly TargetConfigItem configItem = configItem;

    /// <summary>The hole in the mask, as a share of the control's size.</summary>
    public Vec2 scale = (configItem.ScaleX, configItem.ScaleY);

    /// <summary>Moves the hole away from the control's middle.</summary>
    public Vec2 screenOffset = (configItem.OffsetX, configItem.OffsetY);

    /// <summary>Whether the hole's frame is stretched by its borders.</summary>
    public bool maskImageType = configItem.MaskImageType;
}
