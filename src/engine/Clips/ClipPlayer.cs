namespace Snoutkin.Engine;

/// <summary>Hears what clips say on its node, beside the player's own callback.</summary>
public interface IClipListener
{
    void OnClipEvent(string name, string text);
}

/// <summary>
/// Plays the clips of one file on the nodes below it: figures, animated windows, buttons with states. A clip that does not
/// exist still sends its awaited events and its end, one frame later: art may be late, the game never waits for it.
/// </summary>
public sealed partial class ClipPlayer : Component
{
    // Frames add up to a little less than the times that people write.
    private const float Rounding = 1e-4f;

    private readonly record struct Request(string Name, bool Loop, float Speed);

    private readonly Queue<Request> _queue = [];
    private readonly List<string> _heard = [];
    private Clip? _clip;
    private Request _now;
    private float _time, _mixTime, _mixSeconds;
    private string[] _awaited = [];
    private int _nextEvent, _turn, _beginFrame;
    private bool _isMissing;

    /// <summary>The clip that plays or played last.</summary>
    public string State => _now.Name ?? "";

    public bool IsPlaying { get; private set; }

    /// <summary>Speed of everything; 0 freezes the figure.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Plays by itself whenever the player is switched on.</summary>
    public string StartClip { get; set; } = "";
    public bool StartLoops { get; set; } = true;

    /// <summary>Called with the clip's name after every pass, also of a loop.</summary>
    public Action<string>? OnComplete { get; set; }

    /// <summary>Called with the name and the text of what a clip says.</summary>
    public Action<string, string>? OnEvent { get; set; }

    /// <summary>The name of the clip file, as a state machine has one.</summary>
    public string ControllerName => Data?.Name ?? "";

    public bool Has(string clip) => Data?.Find(clip) != null;

    /// <summary>0 for a clip that does not exist.</summary>
    public float LengthOf(string clip) => Data?.Find(clip)?.Seconds ?? 0;

    /// <summary>Plays at once what is named, and forgets what was waiting.</summary>
    public void Play(string clip, bool loop = false, float speed = 1)
    {
        _queue.Clear();
        Begin(new Request(clip, loop, speed));
    }

    /// <summary>Plays after the present pass, or at once when nothing plays.</summary>
    public void Queue(string clip, bool loop = false, float speed = 1)
    {
        if (IsPlaying)
            _queue.Enqueue(new Request(clip, loop, speed));
        else
            Begin(new Request(clip, loop, speed));
    }

    /// <summary>Goes into a state as the trigger of that name would; one that the file does not know is ignored.</summary>
    public void Trigger(string state)
    {
        if (Has(state))
            Play(state);
    }

    /// <summary>Everything stays as it stands; no end is reported.</summary>
    public void Stop()
    {
        _turn++;
        _queue.Clear();
        IsPlaying = false;
    }

    /// <summary>Stops, and puts all parts back to where they stand at rest.</summary>
    public void SetupPose()
    {
        Stop();
        (_clip, _mixSeconds) = (null, 0);
        Pose();
    }

    private void Begin(Request request)
    {
        Build();
        _turn++;
        float mix = IsPlaying || _clip != null ? MixOf(_now.Name ?? "", request.Name) : 0;
        (_mixTime, _mixSeconds) = (0, mix);
        if (mix > 0)
            KeepPose();
        _now = request;
        _clip = Data?.Find(request.Name);
        _isMissing = _clip == null;
        _awaited = AwaitedClips.Current.EventsOf(Data?.Path, request.Name);
        _beginFrame = GameTime.Frame;
        (_time, _nextEvent, IsPlaying) = (0, 0, true);
        _heard.Clear();
        if (_isMissing)
            Log.Warning($"[ClipPlayer] {Node}: there is no clip \"{request.Name}\" in {Data?.Path ?? "its missing file"}");
        else
            Bind();
        Pose();
    }

    protected internal override void Update()
    {
        if (!IsPlaying || _beginFrame == GameTime.Frame)
            return;
        if (_isMissing)
        {
            EndPass();
            return;
        }
        float delta = GameTime.Delta * TimeScale * _now.Speed;
        if (delta <= 0)
            return;
        _time += delta;
        _mixTime += GameTime.Delta * TimeScale;
        int turn = _turn;
        // A pass that is over is shown at its end before the next one begins.
        while (_time >= _clip!.Seconds - Rounding)
        {
            float rest = Math.Max(0, _time - _clip.Seconds);
            _time = _clip.Seconds;
            Pose();
            if (!TellEvents(turn) || !EndPass())
                return;
            turn = _turn;
            _time = Math.Min(rest, _clip?.Seconds ?? 0);
            if (_clip == null || _clip.Seconds <= 0)
                return;
        }
        Pose();
        TellEvents(turn);
    }

    /// <returns>False when a listener made the player do something else.</returns>
    private bool TellEvents(int turn)
    {
        while (_nextEvent < _clip!.Events.Count && _clip.Events[_nextEvent].Time <= _time + Rounding)
        {
            var said = _clip.Events[_nextEvent++];
            if (!Tell(said.Name, said.Text, turn))
                return false;
        }
        return true;
    }

    private bool Tell(string name, string text, int turn)
    {
        _heard.Add(name);
        var own = OnEvent;
        try
        {
            own?.Invoke(name, text);
            for (int i = 0; i < Node.ComponentList.Count; i++)
                if (Node.ComponentList[i] is IClipListener listener)
                    listener.OnClipEvent(name, text);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"clip event {name}");
        }
        return turn == _turn;
    }

    /// <returns>Whether a clip is playing on without anybody's doing.</returns>
    private bool EndPass()
    {
        int turn = _turn;
        string name = _now.Name;
        // Who waits for an event must not wait for ever because the artist forgot it.
        foreach (string awaited in _awaited)
            if (!_heard.Contains(awaited) && !Tell(awaited, "", turn))
                return false;
        _heard.Clear();
        _nextEvent = 0;
        bool goesOn = _now.Loop && !_isMissing && _queue.Count == 0;
        IsPlaying = goesOn;
        Log.GuardAll(OnComplete, name, "end of clip");
        if (turn != _turn)
            return false;
        if (goesOn)
            return true;
        if (_queue.TryDequeue(out var next))
            Begin(next);
        else if (_clip?.Next is { } after)
            Begin(new Request(after, false, _now.Speed));
        return IsPlaying && !_isMissing;
    }

    protected internal override void OnEnable()
    {
        if (StartClip.Length > 0 && !IsPlaying)
            Play(StartClip, StartLoops);
    }

    protected internal override void OnDestroy() => Stop();
}
