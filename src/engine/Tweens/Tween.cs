namespace Snoutkin.Engine;

/// <summary>
/// A motion over game time. It starts by itself in the next frame's tween step, unless it becomes part of a sequence.
/// Killing it does not run its end: what others wait for belongs into <see cref="OnGone"/> or behind a yield on the tween.
/// </summary>
public abstract partial class Tween
{
    private static readonly List<Tween> Running = [];

    private Action? _onStart, _onUpdate, _onPass, _onEnd, _onGone;
    private float _elapsed;
    private int _passes = 1, _passesDone;
    private bool _isBackAndForth, _hasBegun, _isPaused, _isRealTime;
    private Ease? _ease;
    private Curve? _curve;

    protected Tween(object? target, float seconds)
    {
        Target = target;
        Seconds = seconds;
        Running.Add(this);
    }

    /// <summary>The object whose destruction ends this tween, and by which it can be killed.</summary>
    public object? Target { get; private set; }

    /// <summary>Length of one pass, without the delay.</summary>
    public float Seconds { get; protected set; }
    public float Delay { get; private set; }
    internal float TotalSeconds => _passes < 0 ? float.PositiveInfinity : Delay + Math.Max(0, Seconds) * _passes;

    /// <summary>Neither ended nor killed; a paused tween still counts as playing.</summary>
    public bool IsPlaying { get; private set; } = true;
    private bool IsPart { get; set; }

    public static int Count => Running.Count(static t => t.IsPlaying && !t.IsPart);

    public Tween WithEase(Ease ease) { _ease = ease; return this; }
    public Tween WithCurve(Curve curve) { _curve = curve; return this; }

    /// <summary>Waits that long before the first pass.</summary>
    public Tween After(float seconds) { Delay += seconds; return this; }

    /// <param name="passes">How often it plays; below 0 for ever.</param>
    /// <param name="backAndForth">Every second pass runs backwards instead of starting again.</param>
    public Tween Loop(int passes = -1, bool backAndForth = false)
    {
        (_passes, _isBackAndForth) = (passes, backAndForth);
        return this;
    }

    /// <summary>Makes it belong to another object than the one it moves.</summary>
    public Tween Of(object target) { Target = target; return this; }

    /// <summary>Goes on while the game's time is slowed or stopped.</summary>
    public Tween InRealTime() { _isRealTime = true; return this; }

    public Tween OnStart(Action action) { _onStart += action; return this; }
    public Tween OnUpdate(Action action) { _onUpdate += action; return this; }

    /// <summary>After every pass of a loop.</summary>
    public Tween OnPass(Action action) { _onPass += action; return this; }

    /// <summary>Only when it reached its end.</summary>
    public Tween OnEnd(Action action) { _onEnd += action; return this; }

    /// <summary>Exactly once, whatever ended it.</summary>
    public Tween OnGone(Action action) { _onGone += action; return this; }

    public void Pause() => _isPaused = true;
    public void Resume() => _isPaused = false;

    /// <param name="complete">Jump to the end first, which then counts as reached.</param>
    public void Kill(bool complete = false)
    {
        if (!IsPlaying)
            return;
        if (complete && _passes > 0)
        {
            Seek(TotalSeconds);
            return;
        }
        Leave(false);
    }

    /// <summary>Takes the start values. Runs once, when the delay is over.</summary>
    protected abstract void Begin();

    /// <param name="t">0 to 1 over the pass, already eased; some eases swing past both.</param>
    protected abstract void Apply(float t);

    /// <summary>A new pass starts at the same values as the first one.</summary>
    protected virtual void Rewind() { }
    protected virtual bool IsTargetGone => IsGone(Target);

    /// <summary>What holds when no ease is named.</summary>
    protected virtual Ease DefaultEase => Ease.OutQuad;

    internal void BecomePart() => IsPart = true;

    internal void Restart()
    {
        (_elapsed, _passesDone, IsPlaying) = (0, 0, true);
        if (_hasBegun)
            Rewind();
    }

    /// <summary>Moves to a time since its start; only ever forwards.</summary>
    internal void Seek(float time)
    {
        if (!IsPlaying)
            return;
        _elapsed = time;
        if (time < Delay)
            return;
        if (!_hasBegun)
        {
            _hasBegun = true;
            Begin();
            Run(_onStart);
        }
        float inside = time - Delay;
        // A tween without length is over at its first touch; an endless one then passes once a frame.
        int passes = Seconds > 0 ? (int)Math.Min(int.MaxValue, Math.Floor(inside / Seconds + 1e-5)) : _passesDone + 1;
        if (_passes >= 0)
            passes = Math.Min(passes, _passes);
        while (_passesDone < passes && IsPlaying)
        {
            Apply(Shape(1));
            _passesDone++;
            Run(_onPass);
            if (_passesDone != _passes && !_isBackAndForth)
                Rewind();
            // After a long gap nobody needs to see every missed pass.
            if (_passes < 0 && passes - _passesDone > 2)
                _passesDone = passes - 1;
        }
        if (!IsPlaying)
            return;
        if (_passesDone == _passes)
        {
            Run(_onUpdate);
            Leave(true);
            return;
        }
        if (Seconds > 0)
            Apply(Shape(inside / Seconds - _passesDone));
        Run(_onUpdate);
    }

    private float Shape(float t)
    {
        t = Math.Clamp(t, 0, 1);
        if (_isBackAndForth && _passesDone % 2 == 1)
            t = 1 - t;
        if (_curve != null)
            return _curve.At(t);
        return Easing.At(_ease ?? DefaultEase, t);
    }

    private void Leave(bool reachedEnd)
    {
        IsPlaying = false;
        LeaveParts();
        if (reachedEnd)
            Run(_onEnd);
        if (!IsPart || !reachedEnd)
            Run(_onGone);
    }

    private protected virtual void LeaveParts() { }

    /// <summary>Parts say that they are gone when the whole is: until then a loop may play them again.</summary>
    internal void LeaveWithWhole()
    {
        IsPlaying = false;
        LeaveParts();
        Run(_onGone);
    }

    private static void Run(Action? action)
    {
        if (action != null)
            Log.Guard(action, "tween");
    }

    private protected static bool IsGone(object? target) => target switch
    {
        Node node => node.IsBuried,
        Component component => component.IsGone || component.Node.IsBuried,
        _ => false,
    };
}
