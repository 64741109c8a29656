using System.Collections;

namespace Snoutkin.Client;

/// <summary>The ranking of the competition, the chests on the player's way, and the time that is left.</summary>
public sealed class UITournamentRankPanel : UIWin
{
    private static readonly Vec2 TipsOffset = (25, -30);

    [Child("Panel/Help")] private Button _helpBtn = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Own")] private TournamentRankItem _selfItem = null!;
    [Child("Panel/Content/Time/Text")] private Text _bottomText = null!;
    [Child("Panel/Content/Track")] private TournamentStageView _stageView = null!;
    [Child("Tips")] private Node _helpGo = null!;
    [Child("RewardTips")] private CommonRewardTipsViewContainer _rewardTips = null!;

    private List<TournamentRankItemData> _list = [];

    private static TournamentData Data => TournamentMgr.Instance.TData;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.ShowRewardTipsEvent, ShowRewardTips);
        _helpBtn.OnClick += () => _helpGo.SetActive(true);
        _vList.OnRequestItem = item =>
        {
            if (item.Index < _list.Count)
                item.gameObject.Get<TournamentRankItem>()!.SetData(_list[item.Index]);
        };
        _stageView.Node.SetActive(false);
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        UILoading.HideLoading();
    }

    private void ShowRewardTips(object? data) => _rewardTips.Show(data, TipsOffset);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _list = [];
        _vList.Rebuild(0);
        _selfItem.Node.SetActive(false);
        _stageView.Node.SetActive(false);
        _helpGo.SetActive(false);
        _bottomText.Content = "";
        UILoading.ShowLoading();
        StartRoutine(ShowRanking());
    }

    private IEnumerator ShowRanking()
    {
        yield return TournamentMgr.Instance.StarCompRank(null);
        UILoading.HideLoading();
        if (Data.SelfRankData is not { } self || Data.RankList.Count == 0)
        {
            TopTip.Show(Language.GetText("Tournament.RankPanel.RankError"), 2);
            CloseWithoutParam();
            yield break;
        }
        _list = Data.RankList;
        _vList.Rebuild(_list.Count);
        _selfItem.Node.SetActive(true);
        _selfItem.SetData(self);
        _stageView.Node.SetActive(Data.StageData.StageRewardOpend);
        bool isOpeningChests = Data.StageData is { StageRewardOpend: true } track && track.HadReward();
        if (Data.StageData.StageRewardOpend)
            _stageView.SetData(Data.StageData, false, () => isOpeningChests = false);
        yield return CountDown();
        yield return Wait.While(() => isOpeningChests);
        yield return ShowReward();
    }

    private IEnumerator CountDown()
    {
        for (long left = Data.TournamentLeftTime; left >= 1; left--)
        {
            _bottomText.Content = StringUtils.FormatLanguage("Tournament.RankPanel.Time", Utils.SecondToHMS(left));
            yield return Yielders.GetWaitForSeconds(1);
        }
        _bottomText.Content = Language.GetText("Tournament.RankPanel.ChampionEnd");
        Data.Status = StarCompetitionStatus.FinishReward;
    }

    private static IEnumerator ShowReward()
    {
        if (!Data.HaveReward)
        {
            TournamentMgr.Instance.CheckGetAllReward();
            yield break;
        }
        yield return Yielders.GetWaitForSeconds(.5f);
        CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UITournamentRewardPanel));
    }
}
