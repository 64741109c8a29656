namespace Snoutkin.Server;

/// <summary>There is always a card season, and one of the smaller card events after the other.</summary>
public static class CardCalendar
{
    private const long SeasonSeconds = 21 * 86400, EventSeconds = 86400;

    private static readonly string[] s_events = [Boosts.Cards, CardRecovery.Id, Boosts.Sets, CardGifts.GoldEvent];

    public static void Fill(Player player)
    {
        if (!player.World.HasNeighbours || player.Record<IslandRecord>().Id < CardTables.Constants(player.World).ShowOrbelleId)
            return;
        if (Seasons.Running(player) == null)
            Seasons.Begin(player, SeasonSeconds);
        // A short one that the player has won does not take the day's place, and only makes the day's own longer.
        if (!Array.Exists(s_events, id => Events.Running(player, id) is { } run && run.Until - run.Since >= EventSeconds))
            Events.Start(player, s_events[player.World.Now / EventSeconds % s_events.Length], EventSeconds);
    }
}
