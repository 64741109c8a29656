/*
 * Keeps a diary of a player over many days. Look is called with the day as a growing number from
 * 0. It reads each ladder's run, steps done and steps in all, and passes them to Note, which keeps
 * one Climb for each run. It also records when events were first met, places in the season ranking
 * and one Today for each day. ToString prints all this, with days counted from 1.
 */
using System.Globalization;
using System.Text;

namespace Snoutkin.Months;

/// <summary>How far the player came in one run of an event.</summary>
public sealed class Climb(string name, double since)
{
    public string Name => name;
    /// <summary>
    /// The day of the first look that met this run, not the event's own start.
    /// </summary>
    public double Since => since;
    /// <summary>
    /// The highest count seen during the run, since Note only ever raises it.
    /// </summary>
    public int Done { get; set; }
    /// <summary>
    /// Taken anew at each look, as the number of steps can change during a run.
    /// </summary>
    public int Of { get; set; }

    /// <summary>Days from the beginning to the last step.</summary>
    public double? FullAfter { get; set; }
    /// <summary>
    /// The cast keeps the division from dropping fractions. Done may exceed Of, so 12 of 10 still
    /// gives 1.
    /// </summary>
    public double Share => Math.Min(1, Done / (double)Of);
}

/// <param name="Place">Among all inhabitants, by stars.</param>
/// <param name="Ahead">Those with a few stars more.</param>
/// <param name="Behind">Those with a few stars fewer.</param>
/// <param name="Events">Events that come and go, and run on this day.</param>
/// <param name="Album">Cards of the ordinary album.</param>
public sealed record Today(int Day, int Island, int Place, int Ahead, int Behind, int Events, int Album);

/// <summary>What a maker of the game wants to know of the months: how far each run of an event came, what is new, and who the neighbours are.</summary>
public sealed class Diary
{
    /// <summary>
    /// Names of two ladders, public so that callers can pick out their climbs.
    /// </summary>
    public const string Pass = "season pass", Cards = "season cards";
    /// <summary>
    /// Near is the gap in stars up to which someone counts as a neighbour. Card sets with a higher
    /// number than LastUsualSet stay out of the ordinary album.
    /// </summary>
    private const int Near = 15, LastUsualSet = 12;

    /// <summary>The run that the player's record belongs to, the steps that are done, and how many there are.</summary>
    private static readonly (string Name, string Event, Func<Player, (long Run, int Done, int Of)> Read)[] s_ladders =
    [
        (Pass, SeasonPass.Id, static player => (player.Record<SeasonPassRecord>().Run, LevelOf(player), Rows<SnoutkinPassRewardConfigAry>(player, "SnoutkinPassReward").Ary.Count)),
        (Cards, Seasons.Id, static player => Seasons.Running(player) is { } season ? (season.Run, Count(player, Seasons.Groups(player, season.Sid)), Seasons.Groups(player, season.Sid).Sum(static set => set.Cards.Count)) : default),
        ("star race", StarCompetition.Id, static player => player.Record<StarCompetitionRecord>() is var race
            ? (race.Run, race.Opened.Count, Rows<SnoutkinStarCompStageRewardNewConfigAry>(player, "SnoutkinStarCompStageRewardNew").Ary.Count) : default),
        ("wheel events", WheelEvent.Id, static player => player.Record<WheelEventRecord>() is var wheel && Events.Last(player, WheelEvent.Id) is { } run
            ? (wheel.Run, wheel.Paid, WheelEvent.Stages(player, run.Sid).Count) : default),
        ("builders' days", BuildMadness.Id, static player => player.Record<BuildMadnessRecord>() is var building
            ? (building.Run, (int)building.Paid, Rows<SnoutkinBuildingScoreAwardConfigAry>(player, "SnoutkinBuildingScoreAward").Ary.Count(row => row.RoomId == building.Room)) : default),
        ("party", Party.Id, static player => player.Record<PartyRecord>() is var party ? (party.Run, party.Paid.Count, Rows<SnoutkinPartyProgressConfigAry>(player, "SnoutkinPartyProgress").Ary.Count) : default),
        ("puzzle", Puzzle.Id, static player => player.Record<PuzzleRecord>() is var puzzle ? (puzzle.Run, (int)puzzle.Finished, (int)Puzzle.Constant(player).FinishRewardLimit) : default),
        ("orders", OrderBoard.Id, static player => player.Record<OrderBoardRecord>() is var board ? (board.Run, board.Batch - 1, OrderBoard.Batches) : default),
        ("voyage", SnoutAdventure.Id, static player => player.Record<SnoutAdventureRecord>() is var voyage
            ? (voyage.Run, voyage.Pos, Rows<SnoutkinSnoutAdventurePosConfigAry>(player, "SnoutkinSnoutAdventurePos").Ary.Count) : default),
        ("wish tree", WishTree.Id, static player => player.Record<WishTreeRecord>() is var tree
            ? (tree.Run, tree.Paid.Count, Rows<SnoutkinPersonWishTimesRewardConfigAry>(player, "SnoutkinPersonWishTimesReward").Ary.Count) : default),
    ];

    public static IEnumerable<string> Ladders => s_ladders.Select(static ladder => ladder.Name);

    /// <summary>
    /// The run is part of the key, so an event that comes back starts a new climb instead of
    /// continuing the old one.
    /// </summary>
    private readonly Dictionary<(string Name, long Run), Climb> _climbs = [];

    public IEnumerable<Climb> Climbs => _climbs.Values;

    /// <summary>The day on which each event was met first, counted from 1.</summary>
    public Dictionary<string, int> FirstSeen { get; } = [];

    /// <summary>How many islands ahead of the player those were who were attacked.</summary>
    public List<int> Targets { get; } = [];
    public List<Today> Days { get; } = [];

    /// <summary>The player's place in the ranking of each season, a day before its end.</summary>
    public SortedDictionary<int, int> SeasonPlaces { get; } = [];

    public void Look(Hand hand, double day)
    {
        Player player = hand.Player;
        // A reader with nothing to tell gives the default, whose run is 0. The record can also
        // still belong to an earlier run, and its steps must not be booked on the latest one.
        foreach ((string name, string id, var read) in s_ladders)
            if (read(player) is { Run: not 0 } step && Events.Last(player, id)?.Run == step.Run)
                Note(name, step, day);
        // TryAdd keeps the first day and ignores later ones. Day .4 counts as day 1.
        foreach (string id in Programme.All)
            if (Events.Running(player, id) != null)
                FirstSeen.TryAdd(id, (int)day + 1);
        // 86400 seconds are one day. The cheap checks come first, so the ranking is asked for only
        // on the last day and once a season; without an answer the next look tries again.
        if (Seasons.Running(player) is { } season && player.World.Now > season.Until - 86400 && !SeasonPlaces.ContainsKey(season.Run)
            && hand.Ask<GameRankRsp>(CMD.GameRankReq, new GameRankReq { ActType = ActivityType.Season }) is { } ranking)
            SeasonPlaces[season.Run] = (int)ranking.SelfRank;
        // The first look of a day fills its entry and later ones leave it alone. Only the last
        // entry is compared, so days must come in order.
        if (Days.Count == 0 || Days[^1].Day != (int)day + 1)
            Days.Add(Describe(player, (int)day + 1));
    }

    private void Note(string name, (long Run, int Done, int Of) step, double day)
    {
        if (!_climbs.TryGetValue((name, step.Run), out Climb? climb))
            _climbs[(name, step.Run)] = climb = new Climb(name, day);
        (climb.Done, climb.Of) = (Math.Max(climb.Done, step.Done), step.Of);
        // Only the first time counts. A run met on day 3.5 and full on day 6 gives 2.5, and later
        // looks do not change that.
        if (climb.Done >= climb.Of)
            climb.FullAfter ??= day - climb.Since;
    }

    private static Today Describe(Player player, int day)
    {
        long stars = player.Record<IslandRecord>().Stars;
        List<long> others = [.. Bots.All(player.World).Select(static other => other.Record<IslandRecord>().Stars)];
        // The place is one more than the number of those with more stars, so equals share it.
        // Those with equal stars count as behind, not ahead. With 100 stars against 120, 110, 100,
        // 90 and 80, the place is 3, with 1 ahead and 2 behind.
        return new Today(day, player.Record<IslandRecord>().Id, others.Count(other => other > stars) + 1, others.Count(other => other > stars && other <= stars + Near),
            others.Count(other => other <= stars && other >= stars - Near), Programme.All.Count(id => Events.Running(player, id) != null),
            Count(player, CardTables.Groups(player.World).Where(static set => set.GroupId <= LastUsualSet)));
    }

    /// <summary>
    /// The type must match the message that the named table holds.
    /// </summary>
    private static T Rows<T>(Player player, string table) where T : class, Google.Protobuf.IMessage<T>, new() => player.World.Tables.Get<T>(table);

    /// <summary>
    /// Counts different cards, so owning the same card twice adds nothing.
    /// </summary>
    private static int Count(Player player, IEnumerable<SnoutkinGuardCardConfig> sets) =>
        sets.SelectMany(CardTables.CardsOf).Count(card => player.Record<CardsRecord>().NumOf(card.Id) > 0);

    private static int LevelOf(Player player)
    {
        long left = player.Record<SeasonPassRecord>().Medals;
        // Pays for the steps in order of ID until the medals run out. With 25 medals and steps of
        // 10 each, 15 and 5 are left and the third fails, so the level is 2. The condition changes
        // left as it goes, so the query may be run only once.
        return Rows<SnoutkinPassRewardConfigAry>(player, "SnoutkinPassReward").Ary.OrderBy(static row => row.ID).TakeWhile(row => (left -= row.NeedMedal) >= 0).Count();
    }

    public override string ToString()
    {
        var text = new StringBuilder();
        // Taking a FormattableString puts off the formatting until the invariant culture is given.
        void Line(FormattableString line) => text.AppendLine(line.ToString(CultureInfo.InvariantCulture));
        // Sorted before grouping, so that ladders appear by their first run and the runs of each
        // stay in order of time. The names fill 15 places to line up with the labels below.
        foreach (var runs in Climbs.OrderBy(static climb => climb.Since).GroupBy(static climb => climb.Name))
            Line($"{runs.Key,-15} {string.Join(", ", runs.Select(static climb => $"day {climb.Since + 1:0}: {climb.Done}/{climb.Of}"))}");
        Line($"first seen      {string.Join(", ", FirstSeen.OrderBy(static seen => seen.Value).Select(static seen => $"{seen.Key} day {seen.Value}"))}");
        Line($"season places   {string.Join(", ", SeasonPlaces.Values)}");
        // One day a week is enough: 1, 8, 15 and so on.
        foreach (Today today in Days.Where(static today => today.Day % 7 == 1))
            Line($"{today}");
        return text.ToString();
    }
}
