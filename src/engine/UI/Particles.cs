namespace Snoutkin.Engine;

/// <summary>Sends out many copies of a picture that fly, turn and fade: sparks, smoke, confetti. They move with their node.</summary>
public sealed class Particles : Graphic
{
    private struct Particle
    {
        public Vec2 Place, Speed;
        public float Age, Life, Size, Turn, Spin;
        public Color Tint;
    }

    private readonly List<Particle> _particles = [];
    private float _time, _due;

    public Sprite? Sprite { get; set; }

    /// <summary>Sends out anew for ever; otherwise it ends after <see cref="Duration"/>.</summary>
    public bool Loops { get; set; }
    public float Duration { get; set; } = 1;

    /// <summary>Particles each second.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>Particles at once at the beginning, and at each new beginning of a looping effect.</summary>
    public int Burst { get; set; }

    /// <summary>The shortest and the longest life, in seconds.</summary>
    public Vec2 Life { get; set; } = 1;

    /// <summary>The slowest and the fastest start, in canvas units a second.</summary>
    public Vec2 Speed { get; set; } = 100;

    /// <summary>The middle direction in degrees, counter-clockwise from the right, and how far they may turn from it to both sides.</summary>
    public float Direction { get; set; } = 90;
    public float Spread { get; set; } = 180;

    /// <summary>Added to the speed each second.</summary>
    public Vec2 Gravity { get; set; }

    /// <summary>The smallest and the largest size, as shares of the picture's own.</summary>
    public Vec2 Size { get; set; } = 1;

    /// <summary>Shares of the size over a particle's life, from 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>Opacity over a particle's life; without a curve it fades in the last third.</summary>
    public Curve? AlphaOverLife { get; set; }

    /// <summary>Degrees each second, the slowest and the fastest turn.</summary>
    public Vec2 Spin { get; set; }

    /// <summary>Each particle takes one of these.</summary>
    public List<Color> Tints { get; } = [];

    /// <summary>Still sending out, or with particles in the air.</summary>
    public bool IsPlaying => IsActiveAndEnabled && (Loops || _time < Duration || _particles.Count > 0);

    /// <summary>Begins anew.</summary>
    public void Play()
    {
        _particles.Clear();
        (_time, _due) = (0, 0);
        Send(Burst);
        SetVerticesDirty();
    }

    protected internal override void Awake() => RaycastTarget = false;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Play();
    }

    protected internal override void Update()
    {
        float seconds = GameTime.Delta;
        if (_time >= Duration && _particles.Count == 0 && !Loops)
            return;
        Move(seconds);
        if (_time < Duration || Loops)
        {
            _due += Rate * seconds;
            Send((int)_due);
            _due -= (int)_due;
        }
        _time += seconds;
        if (Loops && _time >= Duration)
        {
            _time -= Math.Max(Duration, seconds);
            Send(Burst);
        }
        SetVerticesDirty();
    }

    private void Move(float seconds)
    {
        int left = 0;
        for (int i = 0; i < _particles.Count; i++)
        {
            var p = _particles[i];
            p.Age += seconds;
            if (p.Age >= p.Life)
                continue;
            p.Speed += Gravity * seconds;
            p.Place += p.Speed * seconds;
            p.Turn += p.Spin * seconds;
            _particles[left++] = p;
        }
        _particles.RemoveRange(left, _particles.Count - left);
    }

    private void Send(int count)
    {
        var rect = Node.Rect;
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos((Direction + Between(-Spread, Spread)) * MathF.PI / 180);
            _particles.Add(new Particle
            {
                Place = rect.Min + rect.Size * new Vec2(Random.Shared.NextSingle(), Random.Shared.NextSingle()),
                Speed = new Vec2(cos, sin) * Between(Speed.X, Speed.Y),
                Life = Math.Max(.01f, Between(Life.X, Life.Y)),
                Size = Between(Size.X, Size.Y),
                Spin = Between(Spin.X, Spin.Y),
                Turn = Spin == Vec2.Zero ? 0 : Between(0, 360),
                Tint = Tints.Count > 0 ? Tints[Random.Shared.Next(Tints.Count)] : Color.White,
            });
        }
    }

    private static float Between(float a, float b) => a + (b - a) * Random.Shared.NextSingle();

    protected override void OnPopulateMesh(Mesh mesh)
    {
        if (Sprite is not { IsGone: false } sprite)
            return;
        foreach (ref readonly var p in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_particles))
        {
            float t = p.Age / p.Life;
            float alpha = AlphaOverLife?.At(t) ?? Math.Min(1, (1 - t) * 3);
            var color = p.Tint * Color;
            var (sin, cos) = MathF.SinCos(p.Turn * MathF.PI / 180);
            var half = sprite.Size * (p.Size * (SizeOverLife?.At(t) ?? 1) / 2);
            Vec2 right = new Vec2(cos, sin) * half.X, up = new Vec2(-sin, cos) * half.Y;
            var quad = mesh.Add();
            color = color.WithAlpha(color.A * alpha);
            quad[0] = new Vertex(p.Place - right + up, new Vec2(sprite.U0, sprite.V0), color);
            quad[1] = new Vertex(p.Place + right + up, new Vec2(sprite.U1, sprite.V0), color);
            quad[2] = new Vertex(p.Place + right - up, new Vec2(sprite.U1, sprite.V1), color);
            quad[3] = new Vertex(p.Place - right - up, new Vec2(sprite.U0, sprite.V1), color);
        }
    }

    internal override void Draw(Painter painter)
    {
        if (Sprite is not { IsGone: false } sprite)
            return;
        Rebuild();
        painter.Draw(Mesh.Vertices, sprite.Texture, sprite.Size.X * Math.Max(Size.X, Size.Y) / Math.Max(sprite.U1 - sprite.U0, 1e-6f));
    }
}
