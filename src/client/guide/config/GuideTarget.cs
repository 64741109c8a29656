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

    public bool IsThere => transform.IsAlive() && transform.IsActive;

    /// <summary>It is there, but what came over it takes its taps, or has sent it off the screen with all other icons.</summary>
    public bool IsHeldUp
    {
        get
        {
            if (!IsThere)
                return false;
            var place = Screens.LocalToScreen(transform, transform.Rect.Center);
            return !Screens.Contains(place) || HitTest.At(place) is { } hit && IsOfAnotherWindow(hit);
        }
    }

    private bool IsOfAnotherWindow(Node hit)
    {
        var ground = GroundOf(hit);
        return ground != GroundOf(transform) && (ground is UIWin || ground == Global.Canvas.Popup || ground == Global.Canvas.Top);
    }

    /// <summary>What darkens the screen behind a window lies beside it, on the layer itself.</summary>
    private static Component? GroundOf(Node node) => node.GetInParents<UIWin>() ?? (Component?)node.GetInParents<Canvas>();
}
