namespace Snoutkin.Server;

/// <summary>
/// Sees to it that there is always something on: whoever has left the first island finds a wheel event, and when one is over
/// the next kind begins. The star competition comes one island later, and runs in rounds.
/// </summary>
public static class Calendar
{
    private const int FirstIsland = 2, CompetitionIsland = 3;
    private const long Day = 24 * 3600, WheelEventSeconds = Day / 2;

    /// <summary>These begin anew whenever they are over.</summary>
    private static readonly (string Id, int Island, long Seconds)[] s_always =
    [
        (DailyPackage.Id, FirstIsland, Day),
        (StagePack.Id, CompetitionIsland, 2 * Day),
        (SeasonPass.Id, FirstIsland, 28 * Day),
        (CardFlip.Id, CompetitionIsland, 2 * Day),
        (Bank.Id, CompetitionIsland, 3 * Day),
        (Accumulation.Id, CompetitionIsland, 3 * Day),
    ];

    private static readonly (string Id, int Sid)[] s_wheelEvents =
        [(WheelEvent.Id, WheelEvent.Attacks), (WheelScore.Id, WheelScore.Sid), (WheelEvent.Id, WheelEvent.Everything), (WheelEvent.Id, WheelEvent.Raids)];

    private static bool Reaches(Player player, int island) =>
        player.World.HasNeighbours && player.Record<AccountRecord>().GuideComplete && player.Record<IslandRecord>().Id >= island;

    public static void Fill(Player player)
    {
        WheelScore.Settle(player);
        ClanCup.Settle(player);
        if (Reaches(player, FirstIsland) && WheelEvent.IsOver(player) && WheelScore.IsOver(player))
        {
            (string id, int sid) = s_wheelEvents[player.Record<EventsRecord>().Turn++ % s_wheelEvents.Length];
            Events.Start(player, id, WheelEventSeconds, sid);
        }
        foreach ((string id, int island, long seconds) in s_always)
            if (Reaches(player, island) && Events.Running(player, id) == null)
                Events.Start(player, id, seconds);
        if (Reaches(player, CompetitionIsland))
        {
            ChoiceOfPacks.Settle(player);
            ThemePacks.Settle(player);
        }
        StarCompetition.Settle(player);
    }

    /// <summary>Begins the next round of the star competition, if there is one for the player.</summary>
    internal static bool StartCompetition(Player player)
    {
        if (Reaches(player, CompetitionIsland))
            Events.Start(player, StarCompetition.Id, Day);
        return Reaches(player, CompetitionIsland);
    }
}
