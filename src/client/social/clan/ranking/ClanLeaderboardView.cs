/*
 * Shows the clan ranking of the running or the past period and lets the player claim a reward.
 * GetData either goes on with what is loaded or has the ranking of the chosen tab fetched; a tab
 * change takes the same road through OnTabGroupChange. Accepted replies end in OnGetDataHandler,
 * which stores the data with the clan it was loaded for, restarts the countdown and fills podium,
 * list and own row.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The clans by what their members did this week, and last week's result with its reward.</summary>
public sealed class ClanLeaderboardView : ClanTabView
{
    /// <summary>
    /// Indices of the tabs, also passed to ClanMgr to say which ranking to fetch.
    /// </summary>
    private const int Running = 0, Past = 1;
    private const long LastHour = 3600;

    [Child("Podium")] private Node _topThreeItem = null!;
    [Child("List")] private VirtualList _vList = null!;
    [Child("Reward")] private Button _rewardBtn = null!;
    [Child("Reward/Text")] private Text _rewardBtnText = null!;
    [Child("Periods")] private TabGroup _tabGroup = null!;
    [Child("Self")] private ClanLeaderboardListItem _selfRankItem = null!;
    [Child("NotRanked")] private Node _notInRankInfo = null!;
    [Child("Time")] private Text _timeText = null!;
    [Child("NoDataHint")] private Node _noDataView = null!;
    [Child("Help")] private Button _helpBtn = null!;
    [Child("Tips")] private Node _tipsView = null!;

    private ClanLeaderboardData? _data;
    private List<ClanLeaderBoardItemData> _list = [];
    private Action? _loadingCallback;
    private Routine? _countDown;
    private int _tabIndex;
    /// <summary>
    /// The clan _data was loaded for. SelfRank is worked out when the data is built, so it doesn't
    /// hold once the player changes clan.
    /// </summary>
    private long _clanId;

    protected override void Awake()
    {
        _vList.Fill(() => _list, static (ClanLeaderboardListItem row, ClanLeaderBoardItemData data) => row.SetData(data));
        _rewardBtn.OnClick += () => ClanMgr.Instance.GetClanLeaderboardReward(0, OnGetReward);
        _tabGroup.onChanged = OnTabGroupChange;
        _helpBtn.OnClick += () => _tipsView.SetActive(true);
        foreach (var part in (ReadOnlySpan<Node>)[_timeText.Node, _rewardBtn.Node, _noDataView, _selfRankItem.Node, _notInRankInfo, _tipsView])
            part.SetActive(false);
    }

    protected override void OnDisable()
    {
        StopRoutine(_countDown);
        _countDown = null;
    }

    protected override void GetData(Action onDone)
    {
        _loadingCallback = onDone;
        // The player has changed the clan meanwhile.
        if (_clanId != Global.UserData.FamilyId)
            _data = null;
        // Loaded data needs no request, only the countdown that OnDisable stopped. Without data,
        // the request is made directly if the group already stands on the tab; otherwise it is
        // left to the selection below.
        if (_tabGroup.SelectedIndex == _tabIndex && _data != null)
        {
            StartCountDown();
            onDone();
        }
        else if (_tabGroup.SelectedIndex == _tabIndex)
            OnTabGroupChange(_tabIndex);
        _tabGroup.SelectedIndex = _tabIndex;
    }

    private void OnTabGroupChange(int index)
    {
        _tabIndex = index;
        ClanMgr.Instance.GetClanLeaderboard(index, data =>
        {
            // A late reply is dropped if the view is gone, hidden or on another tab: with tab 0
            // asked and tab 1 tapped, the answer for 0 finds _tabIndex at 1.
            if (this.IsAlive() && Node.IsActive && index == _tabIndex)
                OnGetDataHandler(data);
        });
    }

    private void OnGetDataHandler(ClanLeaderboardData data)
    {
        _loadingCallback?.Invoke();
        (_data, _clanId) = (data, Global.UserData.FamilyId);
        // Must follow the assignment, as the routine reads _data.
        StartCountDown();
        if (!data.Receive)
            LockReward();
        bool isEmpty = data.RankList.Count == 0;
        _noDataView.SetActive(isEmpty);
        _rewardBtn.Node.SetActive(_tabIndex == Past && !isEmpty);
        _timeText.Node.SetActive(_tabIndex == Running && !isEmpty);
        _helpBtn.Node.SetActive(_tabIndex == Running);
        _selfRankItem.Node.SetActive(data.SelfRank != null);
        _notInRankInfo.SetActive(data.SelfRank == null);
        _list = data.RankList;
        _vList.Rebuild(_list.Count);
        // Places beyond the ranking are cleared: with two clans, a third place gets null.
        for (int i = 0; i < _topThreeItem.Children.Count; i++)
            _topThreeItem.Children[i].Get<TopThreeItem>()!.SetData(i < _list.Count ? _list[i] : null);
        if (data.SelfRank != null)
            _selfRankItem.SetData(data.SelfRank);
    }

    private void StartCountDown()
    {
        // Two routines would each take a second off RemainTime and make it run at double speed.
        StopRoutine(_countDown);
        _countDown = StartRoutine(CountDown());
    }

    private IEnumerator CountDown()
    {
        string plain = Language.GetText("Clan.Leaderboard.Rank.EndIn", true), warning = "<color=#ff0000>" + plain + "</color>";
        for (; _data is { RemainTime: > 0 } data; data.RemainTime--)
        {
            // Red starts below the last full hour: 3600 seconds still use the plain text, 3599 the
            // warning.
            _timeText.Content = StringUtils.Format(data.RemainTime < LastHour ? warning : plain, StringUtils.SecondToDHMS(data.RemainTime));
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private void LockReward()
    {
        _rewardBtnText.Content = Language.GetText("Clan.Leaderboard.RankReward.Cliamd", true);
        Utils.SetButtonLocked(_rewardBtn, true);
    }

    private void OnGetReward()
    {
        if (!this.IsAlive() || _data == null)
            return;
        _data.Receive = false;
        LockReward();
    }
}
