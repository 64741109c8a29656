namespace Snoutkin.Client;

/// <summary>One flying coin.</summary>
internal sealed class AnimatCoin(Node node, Action<Node> recycle)
{
    private Node? _node = node;

    public readonly Node Node = node;
    public readonly Image Image = node.Get<Image>()!;

    public float CurFrame, FrameInterval, Time;
    public float CurSpeedX, CurSpeedY, Gravity;

    /// <summary>The size that is aimed at; the node keeps its last one while this is at its limit.</summary>
    public float Z, StartZ, Vz, Az;
    public float XEaseRate, YEaseRate;
    public float LeftBound, RightBound, BottomBound;
    public bool IsTweening;

    public bool IsFlying => _node != null;

    public Vec2 Place { get => Node.LocalPosition; set => Node.LocalPosition = value; }

    public bool IsOffScreen => Place.X < LeftBound || Place.X > RightBound || Place.Y < BottomBound;

    public void Dispose()
    {
        if (_node is not { } gone)
            return;
        _node = null;
        recycle(gone);
    }
}
