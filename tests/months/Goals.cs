/*
 * Judges simulated lives against a table of wanted ranges, one range per goal and kind of player.
 * Print takes the lives grouped by player name, runs a goal's Find on those of one kind, averages
 * the answers and sets the mean beside its range. The helpers below Print pick runs and days out
 * of a life's diary for the goals. Players ties this together: its names are the keys of the
 * lookup, its order is that of the ranges.
 */
using System.Globalization;

namespace Snoutkin.Months;

/// <param name="Find">None where a life has nothing to tell of it.</param>
/// <param name="Wanted">Least and most for each kind of player, in the order of <see cref="Goals.Players"/>.</param>
internal sealed record Goal(string What, Func<LongGame, double?> Find, (double Least, double Most)[] Wanted);

/// <summary>What the months should be like for four kinds of player.</summary>
internal static class Goals
{
    /// <summary>
    /// Has to stand above the goals: static fields are filled from top to bottom, and All reads
    /// Players while the goals are built. A further player needs a further range wherever four are
    /// listed, or Print runs past the end of Wanted.
    /// </summary>
    public static readonly (string Name, Style Style)[] Players = [("once", Style.Once), ("regular", Style.Regular), ("eager", Style.Eager), ("buyer", Style.Buyer)];

    /// <summary>
    /// Both ends count, so 9 - 2 + 1 = 8 weeks are looked at, and the goal that uses them wants
    /// exactly 8.
    /// </summary>
    private const int FirstNewWeek = 2, LastNewWeek = 9;

    /// <summary>Whoever comes regularly sees most steps of an event, and who plays all the time also the last one.</summary>
    private static readonly (double, double)[] s_steps = [(40, 100), (60, 100), (85, 100), (60, 100)];

    /// <summary>
    /// Finished.Day starts at 0, hence the + 1 for the last island. Shares are fractions and become
    /// per cent here, and a missing run stays null through the arithmetic. The two spreads at the
    /// end make two goals for each ladder other than pass and cards, so a new ladder is judged
    /// without a line of its own.
    /// </summary>
    private static readonly Goal[] s_all =
    [
        new("last island begun on day", static life => life.Islands.Find(static island => island.Island == 29)?.Day + 1, [(45, 70), (40, 60), (25, 40), (38, 60)]),
        new("energy spent a day", static life => life.Spent / (double)life.Diary.Days.Count, All(500, 1300)),
        new("minutes of a sitting", static life => life.Sittings.Average(static sitting => sitting.Minutes), All(8, 25)),
        new("first season pass, levels of 30", static life => Nth(life, Diary.Pass, 0)?.Done, [(18, 27), (27, 30), (30, 30), (28, 30)]),
        new("  full after days", static life => Nth(life, Diary.Pass, 0)?.FullAfter, [(21, 28), (21, 28), (14, 28), (21, 28)]),
        new("second season pass, levels of 30", static life => Nth(life, Diary.Pass, 1)?.Done, [(20, 30), (28, 30), (30, 30), (28, 30)]),
        new("  full after days", static life => Nth(life, Diary.Pass, 1)?.FullAfter, [(21, 28), (18, 28), (11, 28), (16, 28)]),
        new("cards of the first season, %", static life => 100 * Nth(life, Diary.Cards, 0)?.Share, All(45, 85)),
        new("cards of the second season, %", static life => 100 * Nth(life, Diary.Cards, 1)?.Share, All(45, 95)),
        new("cards of the third season, %", static life => 100 * Nth(life, Diary.Cards, 2)?.Share, All(45, 95)),
        new("place in the first season, of 41", static life => life.Diary.SeasonPlaces.Values.Cast<int?>().FirstOrDefault(), [(5, 35), (3, 30), (1, 15), (2, 25)]),
        new("place among 240 on day 29", static life => On(life, 29)?.Place, All(5, 100)),
        new("place among 240 on day 43", static life => On(life, 43)?.Place, All(4, 60)),
        new("neighbours a little ahead, from day 29", static life => life.Diary.Days.Where(static today => today.Day >= 29).Average(static today => today.Ahead), All(3, 40)),
        new("neighbours a little behind, from day 29", static life => life.Diary.Days.Where(static today => today.Day >= 29).Average(static today => today.Behind), All(3, 40)),
        new("attacks on islands like the own one, %", static life => 100.0 * life.Diary.Targets.Count(static far => Math.Abs(far) <= 2) / life.Diary.Targets.Count, All(75, 100)),
        new("weeks 2 to 9 with a new event", static life => Enumerable.Range(FirstNewWeek, LastNewWeek - FirstNewWeek + 1).Count(week => life.Diary.FirstSeen.ContainsValueIn(week)), All(8, 8)),
        new("events at once in the first week", static life => life.Diary.Days.Where(static today => today.Day <= 7).Average(static today => today.Events), All(1, 4)),
        new("events at once in the ninth week", static life => life.Diary.Days.Where(static today => today.Day is > 56 and <= 63).Average(static today => today.Events), All(3, 8)),
        new("cards of the album on day 29, of 108", static life => On(life, 29)?.Album, [(55, 90), (65, 95), (80, 105), (65, 95)]),
        new("small shields at the end", static life => life.Left(PropertyType.MiniShield), All(0, 10)),
        new("bombs of the mine at the end", static life => life.Left(PropertyType.MiningItemBomb), All(0, 20)),
        .. Diary.Ladders.Except([Diary.Pass, Diary.Cards]).Select(static name => new Goal($"{name}, % of the steps", life => 100 * Mean(life, name, static climb => climb.Share), s_steps)),
        .. Diary.Ladders.Except([Diary.Pass, Diary.Cards]).Select(static name =>
            new Goal($"{name}, % of the runs to the last step", life => 100 * Mean(life, name, static climb => climb.FullAfter == null ? 0 : 1), [(0, 100), (0, 100), (33, 100), (0, 100)])),
    ];

    /// <summary>Prints what was found beside what is wanted.</summary>
    /// <returns>Whether everything is as it should be.</returns>
    public static bool Print(ILookup<string, LongGame> lives)
    {
        Console.WriteLine($"{"",-44}{string.Concat(Players.Select(static player => $"{player.Name,24}"))}");
        int missed = 0;
        foreach (Goal goal in s_all)
        {
            Console.Write($"{goal.What,-44}");
            for (int i = 0; i < Players.Length; i++)
            {
                // Average over nullable numbers leaves out lives without an answer: 20, none and
                // 26 give 23. It is null if no life has one or the lookup knows no such player.
                double? found = lives[Players[i].Name].Select(goal.Find).Average();
                (double least, double most) = goal.Wanted[i];
                // Both ends of the range are allowed. A comparison with null is false, so a figure
                // that nobody has is not counted as missed and prints as a dash. The unrounded
                // mean is compared: 27.04 against a most of 27 is marked, though it prints as 27.
                bool isMissed = found < least || found > most;
                missed += isMissed ? 1 : 0;
                Console.Write(string.Create(CultureInfo.InvariantCulture, $"{(isMissed ? "! " : "") + (found is { } value ? $"{value:0.#}" : "-"),12}{$" ({least:0}-{most:0})",-12}"));
            }
            Console.WriteLine();
        }
        Console.WriteLine(missed == 0 ? "All as it should be." : $"{missed} figures are not as they should be.");
        return missed == 0;
    }

    private static (double, double)[] All(double least, double most) => [.. Players.Select(_ => (least, most))];

    /// <summary>
    /// Runs count from 0 in the order they began, so 1 is the second season.
    /// </summary>
    private static Climb? Nth(LongGame life, string name, int run) => life.Diary.Climbs.Where(climb => climb.Name == name).OrderBy(static climb => climb.Since).ElementAtOrDefault(run);

    private static Today? On(LongGame life, int day) => life.Diary.Days.Find(today => today.Day == day);

    /// <summary>
    /// The cast lets a life without such a run give null, where plain numbers would throw. Runs are
    /// averaged within one life first, so in Print a life with many runs weighs no more than one
    /// with few.
    /// </summary>
    private static double? Mean(LongGame life, string name, Func<Climb, double> value) => life.Diary.Climbs.Where(climb => climb.Name == name).Select(value).Cast<double?>().Average();

    /// <summary>
    /// Days count from 1 here: day 7 gives 6 / 7 + 1 = 1, day 8 gives 2 and day 63 gives 9.
    /// </summary>
    private static bool ContainsValueIn(this Dictionary<string, int> firstSeen, int week) => firstSeen.Values.Any(day => (day - 1) / 7 + 1 == week);
}
