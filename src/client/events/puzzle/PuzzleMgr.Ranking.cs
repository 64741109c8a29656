/*
 * Loads the prize table, asks the server for the ranking and joins the two by position into rows
 * for the leaderboard.
 */
using System.Collections;

namespace Snoutkin.Client;

// The event's ranking and what its places win.
public sealed partial class PuzzleMgr
{
    private SnoutkinRankPieceConfigAry? _rankRewardConfig;

    /// <param name="callback">Gets the rows, best first; not called without an answer.</param>
    public IEnumerator RequestPuzzleRanking(Action<List<RankItemData>> callback)
    {
        // Comes first because the answer below reads the table; without one, the rows simply have
        // no prizes.
        yield return Load<SnoutkinRankPieceConfigAry>(ConfigKeys.SnoutkinRankPieceConfig, table => _rankRewardConfig = table);
        yield return GameSocket.Take<GameRankRsp>(CMD.GameRankReq, new GameRankReq { ActType = ActivityType.Piece }, rsp =>
        {
            var prizes = (_rankRewardConfig?.Ary.Where(row => row.SID == Record?.SID) ?? []).ToList();
            // The third row gets rank 3 and the third prize of this event's SID; rows beyond the
            // last prize get null.
            callback([.. rsp.List.Select((row, i) => ToRow(row, i + 1, prizes.ElementAtOrDefault(i)))]);
        });
    }

    private static RankItemData ToRow(RankInfo row, int rank, SnoutkinRankConfig? prize)
    {
        var entry = new RankItemData(rank, row);
        entry.ParseRewardData(prize?.Rewards);
        return entry;
    }
}
