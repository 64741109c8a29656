namespace Snoutkin.Server;

/// <summary>Who has found the most pieces and finished the most pictures.</summary>
public static class PuzzleRanking
{
    /// <summary>What the best of the others has in the end.</summary>
    private const double BestRival = 190;

    private static List<(Player Who, long Score)> Order(Player player, RunningEvent run) =>
        [.. Rivals.Of(player, run, BestRival).Append((player, player.Amount(PropertyType.PieceScore))).Where(static row => row.Item2 > 0).OrderByDescending(static row => row.Item2)];

    internal static GameRankRsp Rank(Player player)
    {
        Puzzle.Running(player);
        List<(Player Who, long Score)> order = Order(player, Events.Require(player, Puzzle.Id));
        return new GameRankRsp
        {
            List = { order.Select(static row => SeasonRanking.ToRow(row.Who, row.Score, row.Who.World.Now)) },
            SelfRank = order.FindIndex(row => row.Who.Uid == player.Uid) + 1,
            SelfScore = player.Amount(PropertyType.PieceScore),
        };
    }

    /// <summary>Sends the prize for the place once the event is over.</summary>
    internal static void Pay(Player player)
    {
        int place = Order(player, Events.Last(player, Puzzle.Id)!).FindIndex(row => row.Who.Uid == player.Uid);
        if (place >= 0 && player.World.Tables.Get<SnoutkinRankPieceConfigAry>("SnoutkinRankPiece").Ary.ElementAtOrDefault(place) is { } prize)
            Mails.Send(player, "Mail.Puzzle", [.. prize.Rewards.Select(reward => (reward.PropID, WheelEvent.Promise(player, reward).Incr))]).ContentParams.Add((place + 1).ToString());
    }
}
