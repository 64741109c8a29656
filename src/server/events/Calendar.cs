namespace Snoutkin.Server;

/// <summary>
/// Sees to it that there is always something on: whoever has left the first island finds a wheel event, and when one is over
/// the next kind begins. What a test has started stays as it is.
/// </summary>
public static class Calendar
{
    private const int FirstIsland = 2;
    private const long WheelEventSeconds = 12 * 3600;

    private static readonly (string Id, int Sid)[] s_wheelEvents =
        [(WheelEvent.Id, WheelEvent.Attacks), (WheelEvent.Id, WheelEvent.Everything), (WheelEvent.Id, WheelEvent.Raids)];

    public static void Fill(Player player)
    {
        if (!player.World.HasNeighbours || !player.Record<AccountRecord>().GuideComplete || player.Record<IslandRecord>().Id < FirstIsland)
            return;
        EventsRecord record = player.Record<EventsRecord>();
        if (Array.Exists(s_wheelEvents, kind => Events.Running(player, kind.Id) != null))
            return;
        (string id, int sid) = s_wheelEvents[record.Turn++ % s_wheelEvents.Length];
        Events.Start(player, id, WheelEventSeconds, sid);
    }
}
