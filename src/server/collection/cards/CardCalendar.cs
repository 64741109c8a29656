namespace Snoutkin.Server;

/// <summary>There is always a card season, and one of the smaller card events after the other.</summary>
public static class CardCalendar
{
    private const long SeasonSeconds = 21 * 86400, EventSeconds = 86400;

    private static readonly string[] s_events = ["cardsBoom", CardRecovery.Id, "setBlast", CardGifts.GoldEvent];

    public static void Fill(Player player)
    {
        if (!player.World.HasNeighbours || player.Record<IslandRecord>().Id < CardTables.Constants(player.World).ShowOrbelleId)
            return;
        if (Seasons.Running(player) == null)
            Events.Start(player, Seasons.Id, SeasonSeconds);
        if (!Array.Exists(s_events, id => Events.Running(player, id) != null))
            Events.Start(player, s_events[player.World.Now / EventSeconds % s_events.Length], EventSeconds);
    }
}
