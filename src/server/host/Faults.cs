using System.Globalization;
using Google.Protobuf;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public enum FaultKind
{
    /// <summary>Answer with an error code, do nothing.</summary>
    Refuse,
    /// <summary>As if the request had been lost on the way.</summary>
    Ignore,
    /// <summary>Do what was asked, but lose the answer.</summary>
    LoseAnswer,
    /// <summary>Do what was asked and answer after some seconds.</summary>
    Late,
    /// <summary>Send the same answer twice.</summary>
    Twice,
    /// <summary>Cut the connection instead of answering.</summary>
    Cut,
    /// <summary>Answer with bytes that cannot be read at all.</summary>
    Rubbish,
    /// <summary>Answer in the right envelope with contents that cannot be read.</summary>
    Garble,
}

/// <summary>What goes wrong, and how: the code of a refusal, the seconds of a late answer.</summary>
public sealed record Fault(FaultKind Kind, double Value = 0);

/// <summary>
/// Misbehaviour on demand, for a command number, a web path or everything ("*"). A server that always answers at once
/// hides the mistakes that hurt players most.
/// </summary>
public sealed class Faults
{
    public const string Everything = "*";

    /// <summary>Clients talk to the log server whenever they like, so it only fails by its own name.</summary>
    private const string Apart = "logsrv/";

    private readonly Lock _gate = new();
    private readonly Dictionary<string, (Fault Fault, int Left)> _faults = [];
    private readonly Dictionary<string, Action<object>> _changes = [];
    private Func<string, bool> _which = static _ => false;
    private Func<Fault?> _next = static () => null;

    /// <summary>From now on the next <paramref name="times"/> requests of this kind go wrong.</summary>
    public void Set(string what, Fault fault, int times = int.MaxValue)
    {
        lock (_gate)
            _faults[what.Trim('/')] = (fault, times);
    }

    public void Set(int command, Fault fault, int times = int.MaxValue) => Set(Name(command), fault, times);

    public void Refuse(int command, int code) => Set(command, new Fault(FaultKind.Refuse, code));
    public void Refuse(string path, int code) => Set(path, new Fault(FaultKind.Refuse, code));
    public void Ignore(int command) => Set(command, new Fault(FaultKind.Ignore));
    public void Ignore(string path) => Set(path, new Fault(FaultKind.Ignore));

    /// <summary>From now on one request in so many goes wrong, each time in the next of these ways.</summary>
    /// <param name="which">Names the requests that can.</param>
    public void Sometimes(int every, Func<string, bool> which, params Fault[] ways)
    {
        int asked = 0;
        lock (_gate)
            (_which, _next) = (which, () => ++asked % every == 0 ? ways[asked / every % ways.Length] : null);
    }

    /// <summary>From now on a request goes wrong with this probability, in any of these ways.</summary>
    /// <param name="which">Names the requests that can.</param>
    public void AtRandom(double share, int seed, Func<string, bool> which, params Fault[] ways)
    {
        var dice = new Random(seed);
        lock (_gate)
            (_which, _next) = (which, () => dice.NextDouble() < share ? ways[dice.Next(ways.Length)] : null);
    }

    /// <summary>Has every reply of this type changed before it leaves, to something that no handler would say.</summary>
    public void Change<T>(Action<T> change) where T : IMessage
    {
        lock (_gate)
            _changes[typeof(T).Name] = reply => change((T)reply);
    }

    /// <summary>The same for the answers to a web form: the object with "ret" and the data.</summary>
    public void Change(string path, Action<JObject> change)
    {
        lock (_gate)
            _changes[path] = answer => change((JObject)answer);
    }

    public void Clear()
    {
        lock (_gate)
        {
            _faults.Clear();
            _changes.Clear();
            _which = static _ => false;
        }
    }

    internal void Apply(string what, object answer)
    {
        Action<object>? change;
        lock (_gate)
            change = _changes.GetValueOrDefault(what);
        change?.Invoke(answer);
    }

    /// <summary>The fault that the next request of this kind runs into, used up by asking.</summary>
    internal Fault? Take(string what)
    {
        lock (_gate)
        {
            if (what.StartsWith(Apart, StringComparison.Ordinal) && !_faults.ContainsKey(what))
                return null;
            string key = _faults.ContainsKey(what) ? what : Everything;
            if (!_faults.TryGetValue(key, out (Fault Fault, int Left) entry))
                return _which(what) ? _next() : null;
            if (entry.Left <= 1)
                _faults.Remove(key);
            else
                _faults[key] = (entry.Fault, entry.Left == int.MaxValue ? entry.Left : entry.Left - 1);
            return entry.Fault;
        }
    }

    internal static string Name(int command) => command.ToString(CultureInfo.InvariantCulture);

    /// <summary>Reads a setting such as "10007=ignore, userorbelle/buy=refuse 5002, *=late 12".</summary>
    public void Read(string setting)
    {
        foreach (string entry in setting.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            string[] sides = entry.Split('=', 2, StringSplitOptions.TrimEntries);
            string[] words = sides.Length == 2 ? sides[1].Split(' ', 2, StringSplitOptions.RemoveEmptyEntries) : [];
            double value = 0;
            if (words.Length == 0 || !Enum.TryParse(words[0], ignoreCase: true, out FaultKind kind)
                || (words.Length == 2 && !double.TryParse(words[1], CultureInfo.InvariantCulture, out value)))
                throw new FormatException($"This is no fault: \"{entry}\". Write for example 10007=ignore or *=late 12.");
            Set(sides[0], new Fault(kind, value));
        }
    }
}
