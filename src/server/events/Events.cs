using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class RunningEvent
{
    /// <summary>Which variant of the event runs: the number that its rows in the tables carry.</summary>
    public long Sid { get; set; } = 1;

    /// <summary>Unix seconds.</summary>
    public long Until { get; set; }

    /// <summary>Tells this run from all others of the player.</summary>
    public int Run { get; set; }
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
    public static RunningEvent? Running(Player player, string id) =>
        player.Record<EventsRecord>().Events.GetValueOrDefault(id) is { } found && found.Until > player.World.Now ? found : null;

    public static void Start(Player player, string id, long seconds, long sid = 1)
    {
        EventsRecord record = player.Record<EventsRecord>();
        record.Events[id] = new RunningEvent { Sid = sid, Until = player.World.Now + seconds, Run = ++record.Runs };
    }

    /// <summary>The event's entry in the activity list; none while it does not run.</summary>
    public static JObject? Entry(Player player, string id) => Running(player, id) is not { } run ? null : new JObject
    {
        ["id"] = id,
        ["SID"] = run.Sid,
        ["uniqueID"] = $"{id}_{run.Run}",
        ["countdown"] = run.Until - player.World.Now,
    };
}
