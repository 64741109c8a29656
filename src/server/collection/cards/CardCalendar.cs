namespace Snoutkin.Server;

/// <summary>There is always a card season, and one of the smaller card events after the other.</summary>
public sealed class CardCalendar : IFeature
{
    private const long SeasonSeconds = 21 * Calendar.Day;

    private static readonly string[] s_events = [Boosts.Cards, CardRecovery.Id, Boosts.Sets, CardGifts.GoldEvent];

    public void Register(Registry on) => on.Round(Calendar.FirstIsland, Begin);

    private static void Begin(Player player)
    {
        if (player.Record<IslandRecord>().Id < CardTables.Constants(player.World).ShowOrbelleId)
            return;
        if (Seasons.Running(player) == null)
            Seasons.Begin(player, SeasonSeconds);
        // A short one that the player has won does not take the day's place, and only makes the day's own longer.
        if (!Array.Exists(s_events, id => Events.Running(player, id) is { } run && run.Until - run.Since >= Calendar.Day))
            Events.Start(player, s_events[player.World.Day() % s_events.Length], Calendar.Day);
    }
}
