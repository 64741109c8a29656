using System.Collections;

namespace Snoutkin.Client;

/// <summary>Who has found the most pieces and finished the most pictures.</summary>
public sealed class PuzzleLeaderboard : GameLeaderboardPanel
{
    [Child("Panel/Content/Time")] private Text _timeText = null!;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _timeText.Content = "";
        if (PuzzleMgr.Instance.Record is { } record)
            this.CountDown(_timeText, () => record.LeftSecond);
    }

    protected override IEnumerator GetData()
    {
        yield return PuzzleMgr.Instance.RequestPuzzleRanking(rows =>
        {
            _rankList.Clear();
            _rankList.AddRange(rows);
        });
        InitView();
    }
}
