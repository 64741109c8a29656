using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>
/// Everything that players' requests can read and change. Requests run one after another, each as a whole or not at all,
/// so a handler may touch several players without a thought about others.
/// </summary>
public sealed class World(Database database, Tables tables, BroadcastSocket broadcast, ServerOptions options) : IDisposable
{
    private readonly Lock _gate = new();
    private readonly Dictionary<(long Uid, string Name), (object Value, string Text)> _open = [];
    private readonly List<Action> _afterwards = [];
    private readonly HashSet<ITimer> _timers = [];
    private bool _isClosed;

    public Random Dice { get; } = options.Seed is int seed ? new Random(seed) : new Random(Random.Shared.Next());

    public Tables Tables { get; } = tables;

    /// <summary>What the features have said about themselves.</summary>
    internal Registry Features { get; set; } = null!;

    /// <summary>Whether other players attack and raid by themselves.</summary>
    public bool HasNeighbours => options.Neighbours;

    /// <summary>Whether newcomers begin with the tutorial.</summary>
    public bool HasTutorial => options.Tutorial;

    /// <summary>Whether all features are open and all events run at once.</summary>
    public bool HasEverything => options.Everything;

    /// <summary>Where the players live: it decides how they can pay.</summary>
    public string Country => options.Country;

    /// <summary>Whether the player is in the game now.</summary>
    public bool IsPresent(long uid) => broadcast.Present.Contains(uid);

    /// <summary>Unix milliseconds.</summary>
    public long NowMs => options.Time.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Unix seconds.</summary>
    public long Now => options.Time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The server's zone, in hours from UTC: dates on the screen are told in it. It stands where the player is.</summary>
    public int TimeZone => (int)Math.Round(options.Time.LocalTimeZone.GetUtcOffset(options.Time.GetUtcNow()).TotalHours);

    /// <summary>Runs the work as one change: kept whole when it returns, forgotten when it throws.</summary>
    public T Change<T>(Func<T> work)
    {
        T result;
        Action[] afterwards;
        lock (_gate)
        {
            try
            {
                (result, afterwards) = Keep(work);
            }
            catch (SqliteException e) when (Database.IsDiskFault(e))
            {
                database.LeaveDisk(e);
                (result, afterwards) = Keep(work);
            }
        }
        foreach (Action action in afterwards)
            action();
        return result;
    }

    private (T Result, Action[] Afterwards) Keep<T>(Func<T> work)
    {
        try
        {
            T result = database.InTransaction(() =>
            {
                T made = work();
                SaveRecords();
                return made;
            });
            return (result, [.. _afterwards]);
        }
        finally
        {
            _open.Clear();
            _afterwards.Clear();
        }
    }

    public void Change(Action work) => Change(() => { work(); return true; });

    /// <summary>Tells a player something on the broadcast socket, once the running change is kept.</summary>
    public void Notify(long uid, JObject message)
    {
        Task turn = broadcast.TurnOf(uid);
        _afterwards.Add(() => _ = broadcast.Push(uid, message, turn));
    }

    /// <summary>What the inhabitants find to say.</summary>
    internal ChatWords Words { get; } = new();

    /// <summary>The chat's way to let an inhabitant say something.</summary>
    internal Action<long, string, string, JObject?> Speak { get; set; } = static (_, _, _, _) => { };

    /// <summary>Lets an inhabitant say something in a room of the chat, with something hanging on it, once the running change is kept.</summary>
    public void Say(long bot, string room, string text, JObject? append) => _afterwards.Add(() => Speak(bot, room, text, append));

    /// <summary>The chat's way to hand on a private message.</summary>
    internal Action<long, long, string> Hand { get; set; } = static (_, _, _) => { };

    /// <summary>A private message to a friend, once the running change is kept.</summary>
    public void Whisper(long from, long to, string text) => _afterwards.Add(() => Hand(from, to, text));

    /// <summary>Does something as a change of its own after a while, once the running change is kept. It is forgotten when the servers stop.</summary>
    public void Later(TimeSpan after, Action work) => _afterwards.Add(() =>
    {
        lock (_gate)
        {
            if (_isClosed)
                return;
            ITimer? timer = null;
            timer = options.Time.CreateTimer(_ => RunLate(timer, work), null, after, Timeout.InfiniteTimeSpan);
            _timers.Add(timer);
        }
    });

    private void RunLate(ITimer? timer, Action work)
    {
        try
        {
            lock (_gate)
            {
                if (timer != null)
                    _timers.Remove(timer);
                timer?.Dispose();
                if (_isClosed)
                    return;
            }
            Change(work);
        }
        catch (Exception e)
        {
            // On the timer's thread it would end the whole program.
            options.Log($"[World] late work failed: {e}");
        }
    }

    public Player Player(long uid) => new(this, uid);

    /// <summary>The players that have a record of this kind.</summary>
    public IEnumerable<Player> Holders<T>() => database.Holders(typeof(T).Name).Select(Player);

    /// <summary>Removes everything about a player for good.</summary>
    public void Forget(long uid)
    {
        database.Forget(uid);
        foreach ((long Uid, string Name) key in _open.Keys.Where(key => key.Uid == uid).ToList())
            _open.Remove(key);
    }

    internal Database Database => database;

    internal T Record<T>(long uid) where T : class, new()
    {
        string name = typeof(T).Name;
        if (_open.TryGetValue((uid, name), out (object Value, string Text) entry))
            return (T)entry.Value;
        string? text = database.Load(uid, name);
        T value = text == null ? new T() : JsonConvert.DeserializeObject<T>(text, Json.Records) ?? new T();
        _open[(uid, name)] = (value, text ?? JsonConvert.SerializeObject(value, Json.Records));
        return value;
    }

    /// <summary>Puts another record in the place of the player's.</summary>
    internal T Renew<T>(long uid, T record) where T : class, new()
    {
        _ = Record<T>(uid);
        (long, string) key = (uid, typeof(T).Name);
        _open[key] = (record, _open[key].Text);
        return record;
    }

    private void SaveRecords()
    {
        foreach (((long uid, string name), (object value, string old)) in _open)
        {
            string text = JsonConvert.SerializeObject(value, Json.Records);
            if (text != old)
                database.Save(uid, name, text);
        }
    }

    public void Dispose()
    {
        lock (_gate)
        {
            _isClosed = true;
            foreach (ITimer timer in _timers)
                timer.Dispose();
            database.Dispose();
        }
    }
}
