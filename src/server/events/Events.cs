using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class RunningEvent
{
    /// <summary>Which variant of the event runs: the number that its rows in the tables carry.</summary>
    public long Sid { get; set; } = 1;

    /// <summary>Unix seconds.</summary>
    public long Since { get; set; }
    public long Until { get; set; }

    /// <summary>The player had not met the event before.</summary>
    public bool IsFirst { get; set; }

    /// <summary>The reward that began it; 0 for one of the calendar.</summary>
    public long Item { get; set; }

    /// <summary>Tells this run from all others of the player.</summary>
    public int Run { get; set; }

    /// <summary>What the player had not collected has been sent.</summary>
    public bool IsSettled { get; set; }
}

/// <summary>The timed events that run for a player alone.</summary>
public sealed class EventsRecord
{
    public Dictionary<string, RunningEvent> Events { get; set; } = [];

    /// <summary>Wheel events that have begun by themselves.</summary>
    public int Turn { get; set; }
    public int Runs { get; set; }
}

public static class Events
{
    /// <summary>A run that began later than this from now began while the clock was wrong, and would last until then.</summary>
    private const int ClockSlip = 3600;

    public static RunningEvent? Running(Player player, string id) =>
        player.Record<EventsRecord>().Events.GetValueOrDefault(id) is { } found && found.Until > player.World.Now && found.Since <= player.World.Now + ClockSlip ? found : null;

    /// <summary>The run that a request is about. Once it is over, every event says so in the same words.</summary>
    public static RunningEvent Require(Player player, string id) => Running(player, id) ?? throw new Refusal((int)ERROR.ErrActivityNotExist);

    /// <summary>Whether friends can send the player something of the event. The inhabitants always take part.</summary>
    public static bool TakesPart(Player player, string id) => Bots.IsBot(player.Uid) || Running(player, id) != null;

    /// <summary>Whether so many seconds have passed since the last run.</summary>
    public static bool HasRested(Player player, string id, long seconds) => Last(player, id) is not { } last || last.Until + seconds <= player.World.Now;

    /// <summary>The last run, also when it is over.</summary>
    public static RunningEvent? Last(Player player, string id) => player.Record<EventsRecord>().Events.GetValueOrDefault(id);

    public static void Start(Player player, string id, long seconds, long sid = 1, long item = 0)
    {
        // A new run makes features forget the old one.
        Settle(player, id);
        EventsRecord record = player.Record<EventsRecord>();
        record.Events[id] = new RunningEvent { Sid = sid, Since = player.World.Now, Until = player.World.Now + seconds, Item = item, Run = ++record.Runs, IsFirst = !record.Events.ContainsKey(id) };
    }

    /// <summary>Sends what is left of all runs that are over.</summary>
    public static void Settle(Player player)
    {
        foreach (string id in player.World.Features.Rests.Keys)
            if (Last(player, id) is { } run && run.Until <= player.World.Now)
                Settle(player, id);
    }

    private static void Settle(Player player, string id)
    {
        if (Last(player, id) is not { IsSettled: false } run || !player.World.Features.Rests.TryGetValue(id, out var rest))
            return;
        run.IsSettled = true;
        Mails.SendRest(player, rest.Take(player, run), GameWords.Of(player).NameOf(id == WheelEvent.Id ? WheelEvent.NameOf(run) : id), rest.Letter);
    }

    /// <summary>The event's entry in the activity list; none while it does not run.</summary>
    public static JObject? Entry(Player player, string id) => Running(player, id) is { } run ? Entry(player, id, run) : null;

    /// <param name="location">A place of its own on the main screen.</param>
    public static JObject? Entry(Player player, string id, int location)
    {
        JObject? entry = Entry(player, id);
        if (entry != null)
            entry["location"] = location;
        return entry;
    }

    /// <summary>The entry with the best that the event can bring; its page shows up to three things.</summary>
    public static JObject? WithPrizes(this JObject? entry, Func<IEnumerable<Reward>> prizes)
    {
        if (entry != null)
            entry["extra"] = new JObject { ["newRewards"] = prizes().ToJsonRecords() };
        return entry;
    }

    internal static JObject Entry(Player player, string id, RunningEvent run)
    {
        var entry = new JObject
        {
            ["id"] = id,
            ["SID"] = run.Sid,
            ["uniqueID"] = $"{id}_{run.Run}",
            ["countdown"] = Math.Max(0, run.Until - player.World.Now),
        };
        if (Looks.Of(player.World, id) is { } look)
            entry["skinName"] = look;
        return entry;
    }
}
