using System.Globalization;

namespace Snoutkin.Server.Tests;

/// <summary>
/// Weeks of players who come once and twice a day, and a month of one who never raises the bet. Others are played by hand and written to artifacts/economy.txt:
/// STYLES=eager,buyer,careful,wheel SEEDS=1,2,3 DAYS=7 dotnet test tests/server --filter TheGameLastsForWeeks
/// SEEDS alone checks the usual ones with other dice.
/// </summary>
public sealed class EconomyTests
{
    private const int Month = 30;

    private static readonly int s_days = Number("DAYS", 12 * 7);

    private static readonly Dictionary<string, Style> s_styles = new()
    {
        ["regular"] = new Style([13, 20]),
        ["once"] = new Style([20]),
        ["eager"] = new Style([8, 13, 18, 22], WatchesFilms: true),
        ["buyer"] = new Style([13, 20], Pays: true),
        ["careful"] = new Style([13, 20], RaisesBet: false),
        ["wheel"] = new Style([13, 20], PlaysEvents: false),
    };

    private static async Task<LongGame> Play(string style, int seed, int days)
    {
        var game = new LongGame(s_styles[style], seed);
        await using (game)
        {
            game.Begin();
            await Task.Run(() => game.Play(days));
        }
        return game;
    }

    private static int Number(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out int number) ? number : usual;

    /// <summary>Two at a time: the machine has other work.</summary>
    private static Task PlayByHand(string styles, string seeds) => Parallel.ForEachAsync(
        styles.Split(',').SelectMany(_ => seeds.Split(','), static (style, seed) => (style, seed)), new ParallelOptions { MaxDegreeOfParallelism = 2 }, async (game, _) =>
        {
            string report = (await Play(game.style, int.Parse(game.seed, CultureInfo.InvariantCulture), s_days)).Report();
            lock (s_styles)
                File.AppendAllText(Path.Combine(Artifacts(), "economy.txt"), $"{game.style} {game.seed}\n{report}\n");
        });

    [Fact]
    public async Task TheGameLastsForWeeks()
    {
        string seeds = Environment.GetEnvironmentVariable("SEEDS") ?? "7";
        if (Environment.GetEnvironmentVariable("STYLES") is { } styles)
        {
            await PlayByHand(styles, seeds);
            return;
        }
        foreach (int seed in seeds.Split(',').Select(int.Parse))
        {
            LongGame[] games = await Task.WhenAll(Play("regular", seed, s_days), Play("once", seed, s_days), Play("careful", seed, Month));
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

    private static string Artifacts()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Snoutkin.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return Directory.CreateDirectory(Path.Combine(folder, "artifacts")).FullName;
    }
}
