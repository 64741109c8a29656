namespace Snoutkin.Client;

/// <summary>Turns its object for as long as it is shown.</summary>
public sealed class AutoRotation : Component
{
    /// <summary>Degrees a frame, counter-clockwise.</summary>
    public float eulerAnglesVelocity;

    protected override void Update() => Node.Rotation = (Node.Rotation + eulerAnglesVelocity) % 360;
}
