using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

/// <summary>Who has found the most pieces and finished the most pictures. The other inhabitants puzzle all the time.</summary>
public static class PuzzleRanking
{
    private const int Rows = 50, Puzzlers = 40;

    internal static GameRankRsp Rank(Player player)
    {
        Puzzle.Running(player);
        RunningEvent run = Events.Running(player, Puzzle.Id)!;
        List<(Player Who, long Score)> ranked =
        [
            .. Bots.Random(player.World, new Random(run.Run), Puzzlers, player.Uid).Select(bot => (bot, ScoreOf(bot, run))).Append((player, player.Amount(PropertyType.PieceScore)))
                .Where(static entry => entry.Item2 > 0).OrderByDescending(static entry => entry.Item2),
        ];
        int self = ranked.FindIndex(entry => entry.Who.Uid == player.Uid);
        return new GameRankRsp
        {
            List = { ranked.Take(Rows).Select(static entry => SeasonRanking.ToRow(entry.Who, entry.Score)) },
            SelfRank = self + 1,
            SelfScore = player.Amount(PropertyType.PieceScore),
        };
    }

    /// <summary>Each has a speed of its own, and began with the event.</summary>
    private static long ScoreOf(Player bot, RunningEvent run)
    {
        double speed = new Random((int)(bot.Uid * 31 + run.Run)).NextDouble();
        double hours = Math.Max(0, Puzzle.Days * 24 - (run.Until - bot.World.Now) / 3600.0);
        return (long)(hours * speed * speed * 3);
    }
}
