using Snoutkin.Months;

namespace Snoutkin.Server.Tests;

/// <summary>
/// Weeks of players who come once and twice a day, and a month of one who never raises the bet. SEEDS=1,2,3 plays them with other dice;
/// tests/months tells more of such lives.
/// </summary>
public sealed class EconomyTests
{
    private const int Month = 30, MostDays = 12 * 7;

    [Fact]
    public async Task TheGameLastsForWeeks()
    {
        foreach (int seed in (Environment.GetEnvironmentVariable("SEEDS") ?? "7").Split(',').Select(int.Parse))
        {
            LongGame[] games = await Task.WhenAll(LongGame.Live(Style.Regular, seed, MostDays), LongGame.Live(Style.Once, seed, MostDays), LongGame.Live(Style.Careful, seed, Month));
            foreach (LongGame game in games[..2])
                Check(game);
            CheckSmallBets(games[2]);
        }
    }

    /// <summary>Wide enough for the dice: a dozen seeds stay well inside, so a game that leaves these limits has really changed.</summary>
    private static void Check(LongGame game)
    {
        string report = game.Report();
        // The guide has led over the first island on the same evening.
        for (int day = 1; day <= 7; day++)
            Assert.True(game.Islands.Count(island => island.Day < day) is var islands && islands >= day - 1 && islands <= day + 4, $"{islands} islands after {day} days\n{report}");
        Assert.True(game.IsOver && game.Islands[^1].Day is > 6 * 7 and < 11 * 7, $"the last island after {game.Islands[^1].Day:0} days\n{report}");

        List<Sitting> month = game.Sittings.FindAll(static sitting => sitting.Day < Month);
        // A lucky evening, longer than the player stays, may leave some.
        Assert.True(month.Count(static sitting => sitting.Left > 0) <= 4, "energy is left over\n" + report);
        Assert.True(month.Average(static sitting => sitting.Won) > 60, "playing wins nothing back\n" + report);

        foreach ((string name, (long energy, _, _)) in game.Sources)
            Assert.True(name is LongGame.Wheel or LongGame.Waiting || energy <= game.Spent / 10, $"{name} gives too much\n{report}");
    }

    /// <summary>The smallest bet makes an evening longer, but not endless: what a good day leaves is gone after the next ones.</summary>
    private static void CheckSmallBets(LongGame game)
    {
        Assert.True(game.Sittings.Count(static sitting => sitting.Left == 0) > game.Sittings.Count / 2, "energy is mostly left over\n" + game.Report());
        Assert.True(game.Sittings.Average(static sitting => sitting.Left) < 50, "energy piles up\n" + game.Report());
    }
}
