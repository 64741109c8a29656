namespace Snoutkin.Client;

/// <summary>Lets the cloth of a flag wave.</summary>
public sealed class IslandFlag : Component
{
    private const float Step = .1f;

    [Child("FlagCloth")] private FlagCloth _flagCloth = null!;
    private float _timeCount;

    protected override void Update()
    {
        _timeCount += Step;
        if (_timeCount > MathF.Tau)
            _timeCount -= MathF.Tau;
        _flagCloth.TimeFlow = _timeCount;
    }
}

/// <summary>A picture that hangs on its left edge and waves towards the right one.</summary>
public sealed class FlagCloth : Image
{
    private const int Strips = 8;
    private float _timeFlow;

    public float Height { get; set; } = 3;

    /// <summary>Where in the wave it is, from 0 to a full turn.</summary>
    public float TimeFlow
    {
        get => _timeFlow;
        set
        {
            _timeFlow = value;
            SetVerticesDirty();
        }
    }

    protected override void OnPopulateMesh(Mesh mesh)
    {
        if (Sprite is not { } sprite)
            return;
        for (int i = 0; i < Strips; i++)
        {
            var quad = mesh.Add();
            (quad[0], quad[3]) = Edge(sprite, (float)i / Strips);
            (quad[1], quad[2]) = Edge(sprite, (float)(i + 1) / Strips);
        }
    }

    private (Vertex Top, Vertex Bottom) Edge(Sprite sprite, float share)
    {
        var rect = Node.Rect;
        float x = rect.X + rect.Width * share, u = sprite.U0 + (sprite.U1 - sprite.U0) * share;
        float wave = MathF.Sin(share * 5 - _timeFlow) * share * Height;
        return (new Vertex(new Vec2(x, rect.Top + wave), new Vec2(u, sprite.V0), Color),
            new Vertex(new Vec2(x, rect.Y + wave), new Vec2(u, sprite.V1), Color));
    }
}
