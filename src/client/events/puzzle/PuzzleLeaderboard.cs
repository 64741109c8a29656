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
            StartRoutine(CountDown(record));
    }

    private IEnumerator CountDown(ActivityData record)
    {
        while (IsOpened)
        {
            int left = Math.Max(0, record.LeftSecond);
            _timeText.Content = StringUtils.FormatLanguage("ActivityCenter.Act.RemainTime.Tips", StringUtils.SecondToDHMS(left));
            if (left == 0)
                yield break;
            yield return Yielders.GetWaitForSeconds(1);
        }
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
