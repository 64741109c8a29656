namespace Snoutkin.Client;

/// <summary>Switches its object off a while after it appeared.</summary>
public sealed class AutoDeactive : Component
{
    public bool hideOnDisable;
    public float deactiveDelay = 5;
    private double deactiveTime;

    protected override void OnEnable() => deactiveTime = GameTime.Now + deactiveDelay;

    protected override void Update()
    {
        if (GameTime.Now > deactiveTime)
            Node.SetActive(false);
    }

    /// <summary>With it, an effect that went with its window does not come back with it.</summary>
    protected override void OnDisable()
    {
        if (hideOnDisable)
            Node.SetActive(false);
    }
}

/// <summary>Switches an effect off when its last particle is gone.</summary>
public sealed class AutoDeactiveParticle : Component
{
    private const int FramesBetweenLooks = 29;

    private List<Particles> particles = [];

    protected override void Start()
    {
        particles = Node.GetAllInChildren<Particles>();
        if (!particles.Exists(static p => p.Loops))
            return;
        Debug.LogError("Loop particle can't be auto deactive. Name: " + Node.Name);
        Enabled = false;
    }

    protected override void Update()
    {
        if (GameTime.Frame % FramesBetweenLooks == 0 && !particles.Exists(static p => p.IsPlaying))
            Node.SetActive(false);
    }
}

/// <summary>Removes an effect when its last particle is gone, and in any case after its longest life.</summary>
public sealed class AutoDestoryParticle : Component
{
    private const int FramesBetweenLooks = 9;

    public float maxLifetime = 60;
    private List<Particles> particles = [];

    protected override void Start()
    {
        particles = Node.GetAllInChildren<Particles>();
        Tween.Wait(maxLifetime).Of(Node).OnEnd(Node.Destroy);
        if (!particles.Exists(static p => p.Loops))
            return;
        Debug.LogError("Loop particle can't be auto Destory. Name: " + Node.Name);
        Enabled = false;
    }

    protected override void Update()
    {
        if (GameTime.Frame % FramesBetweenLooks == 0 && !particles.Exists(static p => p.IsPlaying))
            Node.Destroy();
    }
}
