namespace Snoutkin.Server;

/// <summary>
/// Sees to it that there is always something on: whoever has left the first island finds a wheel event, and when one is over
/// the next kind begins. The star competition comes one island later, and runs in rounds.
/// </summary>
public static class Calendar
{
    private const int FirstIsland = 2, CompetitionIsland = 3;
    private const long WheelEventSeconds = 12 * 3600, CompetitionSeconds = 24 * 3600, BankSeconds = 3 * 24 * 3600, SeasonSeconds = 28 * 24 * 3600;

    private static readonly (string Id, int Sid)[] s_wheelEvents =
        [(WheelEvent.Id, WheelEvent.Attacks), (WheelEvent.Id, WheelEvent.Everything), (WheelEvent.Id, WheelEvent.Raids)];

    private static bool Reaches(Player player, int island) =>
        player.World.HasNeighbours && player.Record<AccountRecord>().GuideComplete && player.Record<IslandRecord>().Id >= island;

    public static void Fill(Player player)
    {
        if (Reaches(player, FirstIsland) && WheelEvent.IsOver(player))
        {
            (string id, int sid) = s_wheelEvents[player.Record<EventsRecord>().Turn++ % s_wheelEvents.Length];
            Events.Start(player, id, WheelEventSeconds, sid);
        }
        if (Reaches(player, FirstIsland) && Events.Running(player, SeasonPass.Id) == null)
            Events.Start(player, SeasonPass.Id, SeasonSeconds);
        if (Reaches(player, CompetitionIsland) && Events.Running(player, Bank.Id) == null)
            Events.Start(player, Bank.Id, BankSeconds);
        StarCompetition.Settle(player);
    }

    /// <summary>Begins the next round of the star competition, if there is one for the player.</summary>
    internal static bool StartCompetition(Player player)
    {
        if (Reaches(player, CompetitionIsland))
            Events.Start(player, StarCompetition.Id, CompetitionSeconds);
        return Reaches(player, CompetitionIsland);
    }
}
