using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// The event's ranking and what its places win.
public sealed partial class PuzzleMgr
{
    private SnoutkinRankPieceConfigAry? _rankRewardConfig;

    /// <param name="callback">Gets the rows, best first; not called without an answer.</param>
    public IEnumerator RequestPuzzleRanking(Action<List<RankItemData>> callback)
    {
        yield return Load<SnoutkinRankPieceConfigAry>(ConfigKeys.SnoutkinRankPieceConfig, table => _rankRewardConfig = table);
        yield return Ask<GameRankRsp>(CMD.GameRankReq, new GameRankReq { ActType = ActivityType.Piece }, rsp =>
        {
            var prizes = (_rankRewardConfig?.Ary.Where(row => row.SID == Record?.SID) ?? []).ToList();
            callback([.. rsp.List.Select((row, i) => ToRow(row, i + 1, prizes.ElementAtOrDefault(i)))]);
        });
    }

    private static RankItemData ToRow(RankInfo row, int rank, SnoutkinRankConfig? prize)
    {
        var player = new PlayerBaseData
        {
            Uid = int.TryParse(row.UID, NumberStyles.None, CultureInfo.InvariantCulture, out int uid) ? uid : 0, Name = row.Name,
            HeadUrl = row.FBPic, HeadDefaultId = (int)row.CurPic, PicFrameId = (int)row.PicFrameId,
        };
        List<RewardItemData> rewards = [.. (prize?.Rewards ?? []).Select(static reward => new RewardItemData(reward))];
        rewards.ForEach(static reward => reward.ConversionCoefficient());
        return new RankItemData(rank, player, row.Score) { rewards = rewards };
    }
}
