/*
 * Shows a championship match in two windows. ClanChampionshipInfoPanel has tabs for members and
 * clans, and for a running match also the countdown and the reward boxes;
 * ClanChampionshipRankPanel has the clans alone. Both hide the player's own row first, ask
 * ClanChampionshipMgr for the ranks and rebuild the list when the reply arrives. A null reply
 * leaves the screen as it is. Renewing a window asks for the ranks again if its list is still
 * empty.
 */
namespace Snoutkin.Client;

/// <summary>A match: the boxes while it runs, the members and the clans.</summary>
public sealed class ClanChampionshipInfoPanel : UIWin
{
    /// <summary>
    /// The values are the indexes of the tab group, and _tabIdx is compared with them.
    /// </summary>
    private const int Members = 0, Clans = 1;

    /// <summary>Where the boxes stand along the bar.</summary>
    private static readonly float[] _progressPos = [.29f, .62f, 1];
    private static readonly Vec2 TipsOffset = new(25, -30);

    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/Over")] private Node _over = null!;
    [Child("Panel/Content/Stages")] private Node _rewardGO = null!;
    [Child("Panel/Content/Stages/Bar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Panel/Content/Stages/Bar/Text")] private Text _progressText = null!;
    [Child("Panel/Content/Stages/Boxes")] private Node _rewardItemList = null!;
    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/OutOfRank")] private Node _outOfRankGo = null!;
    [Child("Panel/Content/SelfClan")] private ClanChampionshipTeamRankItem _selfTeamRankItem = null!;
    [Child("Panel/Content/Self")] private ClanChampionshipRankItem _selfRankItem = null!;
    [Child("RewardTips")] private CommonRewardTipsViewContainer _rewardTipsView = null!;

    private List<FamilyCompFamilyDetail> _teamRankDatas = [];
    private List<FamilyCompMemberDetail> _rankDatas = [];
    private FamilyCompMemberDetail? _selfRank;
    private FamilyCompFamilyDetail? _selfTeamRank;
    private ClanChampionshipInfoPanelParams _params = new(1, false);
    /// <summary>
    /// Decides which prefab and which data a row gets, so it must be right before the list is
    /// rebuilt.
    /// </summary>
    private int _tabIdx;

    private static ClanChampionshipMgr Championship => ClanChampionshipMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.ShowRewardTipsEvent, OnShowRewardTipsViewHandler);
        _vList.GetItemPrefabIndex = _ => _tabIdx == Clans ? 0 : 1;
        _vList.OnRequestItem = item =>
        {
            // The index is checked against the list of the shown tab; a row past its end is left
            // unfilled.
            if (_tabIdx == Clans && item.Index < _teamRankDatas.Count)
                item.gameObject.Get<ClanChampionshipTeamRankItem>()!.SetData(_teamRankDatas[item.Index], _params.SID);
            else if (_tabIdx == Members && item.Index < _rankDatas.Count)
                item.gameObject.Get<ClanChampionshipRankItem>()!.SetData(_rankDatas[item.Index]);
        };
        _tabGroup.onChanged = OnTabIndexChanged;
        HideSelf();
    }

    private void HideSelf()
    {
        _outOfRankGo.SetActive(false);
        _selfRankItem.Node.SetActive(false);
        _selfTeamRankItem.Node.SetActive(false);
    }

    private void OnShowRewardTipsViewHandler(object? tips)
    {
        if (tips is CommonRewardTipsData data)
            _rewardTipsView.Show(data, TipsOffset);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not ClanChampionshipInfoPanelParams match)
        {
            CloseWithoutParam();
            return;
        }
        _params = match;
        // IsBalance is true here for a match that still runs: it brings the boxes and the clock,
        // while false brings the node that says it is over.
        _rewardGO.SetActive(match.IsBalance);
        _over.SetActive(!match.IsBalance);
        _timeText.Node.SetActive(match.IsBalance);
        if (match.IsBalance)
        {
            CountDown(this, _timeText);
            AskForStages();
        }
        // If the tab is selected already, the handler is called directly; otherwise the new index
        // is left to call it through onChanged. Either way the ranks are asked for.
        if (_tabGroup.SelectedIndex == _tabIdx)
            OnTabIndexChanged(_tabIdx);
        else
            _tabGroup.SelectedIndex = _tabIdx;
    }

    protected internal override void OnRenew()
    {
        // The stages are asked for at each renewal, since the score moves while the match runs;
        // the ranks below only if none are shown.
        if (_params.IsBalance)
            AskForStages();
        if (_vList.ItemCount == 0)
            OnTabIndexChanged(_tabIdx);
    }

    private void AskForStages() => StartRoutine(Championship.RequestActivityInfoReq(_params.SID, reply =>
    {
        if (reply != null)
            InitProgress(reply.Score, reply.Stages);
    }));

    /// <summary>
    /// Both windows share this clock. The seconds come from the manager's current actData through a
    /// function, with 0 when there is no match, and the text is emptied at the end.
    /// </summary>
    internal static void CountDown(UIWin window, Text time) => window.CountDown(time, static () => Championship.actData?.LeftSecond ?? 0,
        () => time.Content = "", "Clan.Leaderboard.Rank.EndIn", StringUtils.SecondToHMS);

    private void InitProgress(long score, IReadOnlyList<FamilyCompStageDetail> stages)
    {
        // The bar has a fixed place for three boxes, so further stages are not drawn; without
        // stages the old picture stays.
        int count = Math.Min(stages.Count, _progressPos.Length);
        if (count == 0)
            return;
        // Takes the first stage still out of reach, or the last one when the score has reached
        // them all.
        int next = Enumerable.Range(0, count).FirstOrDefault(i => stages[i].Score > score, count - 1);
        var (from, start) = next == 0 ? (0L, 0f) : (stages[next - 1].Score, _progressPos[next - 1]);
        // The fill is interpolated between two boxes, as these do not stand evenly. With stages at
        // 100, 300 and 600 and a score of 200, next is 1 and the fill is .29 + 100/200 * (.62 -
        // .29) = .455. A score of 700 would give about 1.13 and is cut to 1. The divisor is at
        // least 1, in case the last two stages ask for the same score.
        _progressBar.sliceFillAmount = Math.Min(1, start + (score - from) / (float)Math.Max(1, stages[next].Score - from) * (_progressPos[next] - start));
        _progressText.Content = StringUtils.Format("{0}/{1}", score, stages[count - 1].Score);
        for (int i = 0; i < _rewardItemList.Children.Count; i++)
        {
            _rewardItemList.Children[i].SetActive(i < count);
            if (i < count)
                _rewardItemList.Children[i].Get<ClanChampionshipRewardItem>()!.SetData(score, stages[i]);
        }
    }

    private void OnTabIndexChanged(int tab)
    {
        // The old rows go while _tabIdx still names their tab, because the choice of prefab
        // depends on it. The own rows stay hidden until a reply tells which of them to show.
        _vList.ClearList();
        HideSelf();
        _tabIdx = tab;
        long clan = Global.UserData.FamilyId;
        if (tab == Clans)
            StartRoutine(Championship.RequestClanRankReq(_params.SID, clan, reply =>
            {
                if (reply == null)
                    return;
                (_selfTeamRank, _teamRankDatas) = (reply.Self, [.. reply.List]);
                // A reply can come after another change of tab. It has filled the fields of its
                // own tab, and RefreshList draws the tab that is shown now.
                RefreshList();
            }));
        else if (tab == Members)
            StartRoutine(Championship.RequestClanMemberRankReq(_params.SID, clan, reply =>
            {
                if (reply == null)
                    return;
                (_selfRank, _rankDatas) = (reply.Self, [.. reply.List]);
                RefreshList();
            }));
    }

    private void RefreshList()
    {
        // Of the two own rows and the out-of-rank sign just one is shown: the row of the current
        // tab if the server sent one, else the sign.
        bool isClans = _tabIdx == Clans;
        _selfTeamRankItem.Node.SetActive(isClans && _selfTeamRank != null);
        _selfRankItem.Node.SetActive(!isClans && _selfRank != null);
        _outOfRankGo.SetActive(isClans ? _selfTeamRank == null : _selfRank == null);
        if (isClans && _selfTeamRank != null)
            _selfTeamRankItem.SetData(_selfTeamRank, _params.SID);
        if (!isClans && _selfRank != null)
            _selfRankItem.SetData(_selfRank);
        _vList.Rebuild(isClans ? _teamRankDatas.Count : _rankDatas.Count);
    }
}

/// <summary>The clans of a running match.</summary>
public sealed class ClanChampionshipRankPanel : UIWin
{
    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/SelfClan")] private ClanChampionshipTeamRankItem _selfTeamRankItem = null!;
    [Child("Panel/Content/OutOfRank")] private Node _outOfRankGo = null!;

    private List<FamilyCompFamilyDetail> _teamRankDataList = [];
    private int _sId = 1;

    protected override void OnAwake()
    {
        base.OnAwake();
        // _sId is read when a row is drawn, so the rows follow the match the window was last
        // opened for.
        _vList.Fill(() => _teamRankDataList, (ClanChampionshipTeamRankItem row, FamilyCompFamilyDetail data) => row.SetData(data, _sId));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The match comes as a boxed int; a long or a missing parameter does not fit the pattern
        // and gives 1.
        _sId = openParams is int match ? match : 1;
        _selfTeamRankItem.Node.SetActive(false);
        _outOfRankGo.SetActive(false);
        _vList.ClearList();
        ClanChampionshipInfoPanel.CountDown(this, _timeText);
        Ask();
    }

    protected internal override void OnRenew()
    {
        if (_vList.ItemCount == 0)
            Ask();
    }

    private void Ask() => StartRoutine(ClanChampionshipMgr.Instance.RequestClanRankReq(_sId, Global.UserData.FamilyId, reply =>
    {
        if (reply == null)
            return;
        // The new list must be in place before Rebuild, since the rows are filled from this field.
        _teamRankDataList = [.. reply.List];
        _vList.Rebuild(_teamRankDataList.Count);
        _selfTeamRankItem.Node.SetActive(reply.Self != null);
        _outOfRankGo.SetActive(reply.Self == null);
        if (reply.Self != null)
            _selfTeamRankItem.SetData(reply.Self, _sId);
    }));
}
