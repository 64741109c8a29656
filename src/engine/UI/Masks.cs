namespace Snoutkin.Engine;

/// <summary>Shows what lies under its node only inside the node's rectangle.</summary>
public sealed class RectClip : ClipArea;

/// <summary>Shows what lies under its node only where the node's own picture is opaque.</summary>
public sealed class Mask : ClipArea
{
    /// <summary>Whether the picture that gives the shape is seen itself.</summary>
    public bool ShowGraphic { get; set; } = true;
}
