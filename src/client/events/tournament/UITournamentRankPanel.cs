/*
 * Runs the ranking window through one routine, GetData, from the first request to the prize. It
 * loads the ranking, shows the chests if their track is open, counts down, waits for running
 * reward displays, loads the final ranking and then hands over to the reward window. The state is
 * read from TournamentMgr's TData, which the requests are expected to have filled before the next
 * step.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The ranking of the competition, the chests on the player's way, and the time that is left.</summary>
public sealed class UITournamentRankPanel : GameRankPanel
{
    private static readonly Vec2 TipsOffset = (25, -30);

    [Child("Panel/Help")] private Button _helpBtn = null!;
    [Child("Panel/Content/Track")] private TournamentStageView _stageView = null!;
    [Child("Tips")] private Node _helpGo = null!;
    [Child("RewardTips")] private CommonRewardTipsViewContainer _rewardTips = null!;

    private static TournamentData Data => TournamentMgr.Instance.TData;
    protected override ActivityData? _actData => null;

    protected override void OnAwake()
    {
        base.OnAwake();
        // Chests send this event on a tap; the panel owns the tip, so that they share one.
        this.Hear(EventNames.ShowRewardTipsEvent, ShowRewardTips);
        _helpBtn.OnClick += () => _helpGo.SetActive(true);
        _stageView.Node.SetActive(false);
    }

    private void ShowRewardTips(object? data) => _rewardTips.Show(data, TipsOffset);

    protected override void OnOpen(object? openParams)
    {
        _stageView.Node.SetActive(false);
        _helpGo.SetActive(false);
        base.OnOpen(openParams);
    }

    protected override IEnumerator GetData()
    {
        yield return UILoading.ShowLoading(this, TournamentMgr.Instance.StarCompRank(null));
        // Without the player's own entry or with an empty list there is nothing to rank: the
        // window closes, and neither countdown nor reward follows.
        if (Data.SelfRankData is not { } self || Data.RankList.Count == 0)
        {
            TopTip.Show(Language.GetText("Tournament.RankPanel.RankError"), 2);
            CloseWithoutParam();
            yield break;
        }
        OnGetRankHandle([.. Data.RankList], self);
        _stageView.Node.SetActive(Data.StageData.StageRewardOpend);
        // Set before SetData, so that the callback can clear it even if it comes at once. With
        // nothing to collect it is false from the start, and the wait below does not depend on the
        // callback.
        bool isOpeningChests = Data.StageData is { StageRewardOpend: true } track && track.HadReward();
        if (Data.StageData.StageRewardOpend)
            _stageView.SetData(Data.StageData, false, () => isOpeningChests = false);
        yield return CountDown();
        yield return Wait.While(() => isOpeningChests || RewardMgr.Instance.IsPlayingReward || RewardMgr.Instance.IsDisplayingReward);
        // The others have played on until the end.
        yield return TournamentMgr.Instance.StarCompRank(null);
        // If the player's entry is missing this time, the ranking shown before stays.
        if (Data.SelfRankData is { } last)
            OnGetRankHandle([.. Data.RankList], last);
        yield return ShowReward();
    }

    private IEnumerator CountDown()
    {
        // The time is read once and counted down locally: 3 shows three, two and one for a second
        // each, then the end text. Zero or less goes to the end at once.
        for (long left = Data.TournamentLeftTime; left >= 1; left--)
        {
            _timeText.Content = StringUtils.FormatLanguage("Tournament.RankPanel.Time", Utils.SecondToHMS(left));
            yield return Yielders.GetWaitForSeconds(1);
        }
        _timeText.Content = Language.GetText("Tournament.RankPanel.ChampionEnd");
        Data.Status = StarCompetitionStatus.FinishReward;
    }

    private static IEnumerator ShowReward()
    {
        if (!Data.HaveReward)
        {
            // With no prize for the place the reward window stays shut.
            TournamentMgr.Instance.CheckGetAllReward();
            yield break;
        }
        yield return Yielders.GetWaitForSeconds(.5f);
        UIManager.Open(WinID.UITournamentRewardPanel);
    }
}
