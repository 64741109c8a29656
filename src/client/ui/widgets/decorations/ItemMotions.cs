namespace Snoutkin.Client;

/// <summary>Bobs up and down around its place.</summary>
public sealed class ItemFloat : Component
{
    private Vec2 startPos;
    private float rate;
    private float range;

    protected override void Start()
    {
        startPos = Node.LocalPosition;
        rate = 0.8f;
        range = 0.07f / Stage.WorldPerUnit;
    }

    protected override void Update() => Node.LocalPosition = startPos + (0, range * (float)Math.Sin(rate * GameTime.Now));
}

/// <summary>Turns about its middle.</summary>
public sealed class ItemRotate : Component
{
    /// <summary>Degrees a second.</summary>
    public float rotateSpeed = 120;

    protected override void Update() => Node.Rotation = (Node.Rotation + rotateSpeed * GameTime.Delta) % 360;
}

/// <summary>Hands the events of the clips beside it to whoever asked for them.</summary>
public sealed class AnimEventTransmit : Component
{
    public Action? callBack;
    public Action<string>? callBackString;

    protected override void Awake()
    {
        if (Get<ClipPlayer>() is { } player)
            player.OnEvent += (_, text) => AnimInvoke(text);
    }

    public void AnimInvoke(string text)
    {
        callBack?.Invoke();
        callBackString?.Invoke(text);
    }
}
