namespace Snoutkin.Client;

/// <summary>Who has dug deepest, everywhere and among friends.</summary>
public sealed class CoinMinerRankPanel : UIWin
{
    private const int FriendTab = 1, MinerRow = 0, InviteRow = 1;

    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Self")] private CoinMinerRankItem _selfRankItem = null!;
    [Child("Panel/Content/Tabs")] private TabGroup _rankTabGroup = null!;
    [Child("Panel/Content/Time/Text")] private Text _timeText = null!;
    private List<CoinMinerRankItemData> _list = [];
    private int _tabIndex;
    private Routine? _countdown;

    private static CoinMinerMgr Miner => CoinMinerMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        _rankTabGroup.onChanged = OnTabGroupChangeHandler;
        _vList.GetItemPrefabIndex = index => _tabIndex == FriendTab && _list.ElementAtOrDefault(index)?.Rank == CoinMinerRankItemData.Invite ? InviteRow : MinerRow;
        _vList.OnRequestItem = item => item.gameObject.Get<CoinMinerRankItem>()?.SetData(_list.ElementAtOrDefault(item.Index));
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        _tabIndex = 0;
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        _rankTabGroup.SelectedIndex = -1;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _rankTabGroup.SelectedIndex = _tabIndex;
        Show(Miner.rankList);
        _selfRankItem.SetData(Miner.SelfRankData);
        _countdown?.Stop();
        _timeText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.CoinMiner) is { } activity)
            _countdown = this.CountDown(_timeText, () => activity.LeftSecond);
    }

    private void OnTabGroupChangeHandler(int index)
    {
        if (!Node.IsActive || index < 0)
            return;
        _tabIndex = index;
        _selfRankItem.Node.SetActive(index != FriendTab);
        if (index == FriendTab)
            StartRoutine(Miner.GetFriendsRankInfo(list => OnGetRankHandle(index, list)));
        else
            StartRoutine(Miner.GetRankInfo(list => OnGetRankHandle(index, list)));
    }

    private void OnGetRankHandle(int tab, List<CoinMinerRankItemData> list)
    {
        // The player may have turned to the other list meanwhile.
        if (tab != _tabIndex)
            return;
        if (tab == FriendTab && list.Count == 0)
            list.Add(Miner.GetInviteItem());
        if (tab != FriendTab)
            _selfRankItem.SetData(Miner.SelfRankData);
        Show(list);
    }

    private void Show(List<CoinMinerRankItemData> list)
    {
        _list = [.. list];
        _vList.Rebuild(_list.Count);
    }
}

public sealed class CoinMinerRankItem : PlayerRankRow
{
    private const int Unranked = 999;

    public void SetData(CoinMinerRankItemData? entry)
    {
        if (entry == null)
            return;
        ShowPlayer(entry.Rank, new PlayerBaseData(entry.UID, entry.Name, entry.FBPic, SexClassify.Sex.female)
        {
            HeadDefaultId = (int)entry.CurPic, PicFrameId = (int)entry.PicFrameId,
        }, entry.Rank >= Unranked ? "999+" : null);
        ShowScore(entry.Score);
        ShowRewards(entry.Rewards);
    }
}

/// <summary>Stands in the list of a miner without friends.</summary>
public sealed class CoinMinerRankInviteItem : Component
{
    [Child] private Button _btn = null!;

    protected override void Awake() => _btn.OnClick += static () => CoroutineProxy.Start(Global.IsGuest
        ? UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, false, "9", "2", "1"), null)
        : JumpInfoHelper.Jump(JumpType.Invite, JumpFormType.FreeEnergy, null));
}
