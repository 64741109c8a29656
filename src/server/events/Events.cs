namespace Snoutkin.Server;

public sealed class RunningEvent
{
    /// <summary>Which variant of the event runs: the number that its rows in the tables carry.</summary>
    public long Sid { get; set; } = 1;

    /// <summary>Unix seconds.</summary>
    public long Until { get; set; }
}

/// <summary>The timed events that run for a player alone.</summary>
public sealed class EventsRecord
{
    public Dictionary<string, RunningEvent> Events { get; set; } = [];
}

public static class Events
{
    public static RunningEvent? Running(Player player, string id) =>
        player.Record<EventsRecord>().Events.GetValueOrDefault(id) is { } found && found.Until > player.World.Now ? found : null;

    public static void Start(Player player, string id, long seconds, long sid = 1) =>
        player.Record<EventsRecord>().Events[id] = new RunningEvent { Sid = sid, Until = player.World.Now + seconds };
}
