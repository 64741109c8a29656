namespace Snoutkin.Client;

/// <summary>Hands work from other threads to the main thread, at once or after a while.</summary>
public sealed class Loom : Component
{
    private readonly record struct Entry(double Due, Action<object?> Action, object? Argument);

    private static readonly Lock Gate = new();
    private static Loom? _current;
    private static bool initialized;

    /// <summary>What came while no queue was registered: the next one takes it over.</summary>
    private static readonly List<Entry> Unclaimed = [];

    private readonly List<Entry> _waiting = [];
    private readonly List<Entry> _working = [];

    public static Loom? Current
    {
        get
        {
            if (!initialized)
                new Node(nameof(Loom), Stage.Root).Add<Loom>();
            return _current;
        }
    }

    /// <summary>Safe from any thread.</summary>
    /// <param name="seconds">Delay by the game's clock.</param>
    public static void QueueOnMainThread(Action<object?> action, object? argument = null, float seconds = 0)
    {
        double due = seconds == 0 ? 0 : GameTime.Now + seconds;
        lock (Gate)
            (_current?._waiting ?? Unclaimed).Add(new Entry(due, action, argument));
    }

    protected override void Awake()
    {
        lock (Gate)
        {
            _current = this;
            initialized = true;
            _waiting.AddRange(Unclaimed);
            Unclaimed.Clear();
        }
    }

    protected override void OnDisable()
    {
        lock (Gate)
            if (_current == this)
                _current = null;
    }

    protected override void Update()
    {
        lock (Gate)
        {
            if (_waiting.Count == 0)
                return;
            MoveDue(GameTime.Now);
        }
        foreach (var entry in _working)
            Log.Guard(() => entry.Action(entry.Argument), nameof(Loom));
        _working.Clear();
    }

    /// <summary>Undelayed entries first, each kind in the order of queuing.</summary>
    private void MoveDue(double now)
    {
        _working.AddRange(_waiting.Where(static e => e.Due == 0));
        _working.AddRange(_waiting.Where(e => e.Due > 0 && e.Due <= now));
        _waiting.RemoveAll(e => e.Due <= now);
    }
}
