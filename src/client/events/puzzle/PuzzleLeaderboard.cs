using System.Collections;

namespace Snoutkin.Client;

/// <summary>Who has found the most pieces and finished the most pictures.</summary>
public sealed class PuzzleLeaderboard : GameLeaderboardPanel
{
    protected override ActivityData? _actData => PuzzleMgr.Instance.Record;

    protected override IEnumerator GetData()
    {
        List<RankItemData> list = [];
        yield return PuzzleMgr.Instance.RequestPuzzleRanking(rows => list = rows);
        OnGetRankHandle(list);
    }
}
