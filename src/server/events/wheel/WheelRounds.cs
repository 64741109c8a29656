namespace Snoutkin.Server;

/// <summary>Whoever has left the first island always finds a wheel event: when one is over the next kind begins.</summary>
internal static class WheelRounds
{
    private const long Seconds = Calendar.Day;

    private static readonly (string Id, int Sid)[] s_kinds =
        [(WheelEvent.Id, WheelEvent.Attacks), (WheelScore.Id, WheelScore.Sid), (WheelEvent.Id, WheelEvent.Everything), (WheelEvent.Id, WheelEvent.Raids)];

    public static void Settle(Player player)
    {
        if (!WheelEvent.IsOver(player) || !WheelScore.IsOver(player))
            return;
        (string id, int sid) = s_kinds[player.Record<EventsRecord>().Turn++ % s_kinds.Length];
        Events.Start(player, id, Seconds, sid);
    }
}
