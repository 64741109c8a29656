using System.Collections;

namespace Snoutkin.Client;

/// <summary>The way into the pools: the player's own, friends' and enemies'.</summary>
public sealed class LuckyPoolPopup : UIWin
{
    private enum LuckyPoolPopupListType { None = -1, Friend = 0, Enemy = 1 }

    private static readonly Vec2 Pressed = new(0, -20), Released = new(0, 23);

    [Child("Help")] private Button _helpButton = null!;
    [Child("Panel/Content/Enter")] private PointerHandle _enterButton = null!;
    [Child("Panel/Content/Enter/Knob")] private Node _enterTextTrans = null!;
    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/Waiting")] private Node _loading = null!;
    [Child("Panel/Content/List")] private VirtualList _friendVList = null!;
    [Child("Panel/Content/Left")] private Text _remainCount = null!;
    [Child("Panel/Content/Frozen")] private Text _cdTimeText = null!;
    [Child("Panel/Content/Darts/Text")] private Text _dartsCount = null!;
    [Child("Panel/Content/Time")] private Text _remainTime = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noData = null!;
    [Child("Panel/Content/NoDataHint/Hint")] private Text _noDataTipsText = null!;
    [Child("Panel/Content/Darts/Plus")] private Button _dartsCountButton = null!;
    private List<LuckyPoolListItemData> _friendListDataSource = [];
    private LuckyPoolPopupListType _curSelTabIndex = LuckyPoolPopupListType.None;
    private Routine? _timeUpdate;
    private ActivityData? _actData;
    private bool _isEntering;

    private static LuckyPoolMgr Pools => LuckyPoolMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpButton.OnClick += ShowHelp;
        _dartsCountButton.OnClick += static () => QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Dart, 1, ["3", "6", "0"]);
        _enterButton.PointerEventCallback = OnEnterButtonClicked;
        _tabGroup.onChanged = OnTabIndexChanged;
        _friendVList.OnRequestItem = OnRequestItemFriendList;
        _friendVList.GetItemPrefabIndex = GetItemPrefabIndex;
        this.Hear(EventNames.DartChanged, OnDartChanged);
    }

    internal static void ShowHelp() =>
        UIManager.Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(Language.GetText("LuckyPool.HelpContent")));

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.LuckPool);
        _enterTextTrans.AnchoredPosition = Released;
        RefreshData();
        UpdateInfo();
    }

    protected internal override void OnRenew() => UpdateInfo();

    private void UpdateInfo()
    {
        _loading.SetActive(true);
        Pools.StartRoutine(Pools.RequestPoolData((isOk, share) =>
        {
            if (!this.IsAlive() || !IsOpened)
            {
                share?.reward.ModifyPropertyDirectly();
                return;
            }
            _loading.SetActive(false);
            if (!isOk)
                return;
            StartCountDown();
            RefreshData();
            CheckFriendReward(share);
            if (_tabGroup.SelectedIndex < 0)
                _tabGroup.SelectedIndex = 0;
            else
                ShowList();
        }));
    }

    private static void CheckFriendReward(LuckyPoolFriendReward? friendReward)
    {
        if (friendReward is { } share)
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(StringUtils.FormatLanguage("LuckyPool.RewardHasTaken", share.friendName, share.rate)),
                _ => share.reward.Display());
    }

    private void OnDartChanged(object? arg)
    {
        Pools.Data.DartsCount = Global.UserData.Dart.ValueInt;
        RefreshData();
    }

    private void RefreshData()
    {
        // Before the first answer nothing is known.
        if (Pools.Data.NeedDart == 0)
            return;
        _dartsCount.Content = StringUtils.Format("×{0}", Pools.Data.DartsCount);
        _remainCount.Content = StringUtils.FormatLanguage("LuckyPool.RemainCount", Pools.Data.BoxCount);
    }

    private void StartCountDown()
    {
        StopRoutine(_timeUpdate);
        _timeUpdate = StartRoutine(Tick());
    }

    private IEnumerator Tick()
    {
        while (true)
        {
            if (_actData != null)
                _remainTime.Content = _actData.RemainTimeText;
            UpdatePoolCDTime();
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private void UpdatePoolCDTime()
    {
        int left = Pools.Data.FreezeRemainTime;
        _cdTimeText.Node.SetActive(left > 0);
        _remainCount.Node.SetActive(left < 1);
        _cdTimeText.Content = Utils.GetCountdownString(left, "hh:mm:ss");
    }

    private void OnEnterButtonClicked(PointEventData eventData)
    {
        if (eventData.EventType == PointEventType.Down)
            _enterTextTrans.AnchoredPosition = Pressed;
        if (eventData.EventType is not (PointEventType.Up or PointEventType.Cancel))
            return;
        _enterTextTrans.AnchoredPosition = Released;
        EnterGame(null);
    }

    /// <param name="playerData">Whose pool; none for the player's own.</param>
    private void EnterGame(LuckyPoolListItemData? playerData)
    {
        if (_isEntering)
            return;
        if (playerData != null || Pools.Data.FreezeRemainTime < 1)
            DoEnterGame(playerData);
        else
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(StringUtils.FormatLanguage("LuckyPool.RefreshPool", Pools.Data.RefreshNeedDiamond), callback: BuyNewPool));
    }

    private void BuyNewPool()
    {
        long missing = Pools.Data.RefreshNeedDiamond - Global.UserData.Diamond.Value;
        if (missing > 0)
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, missing, ["3", "6", "0"]);
        else
            Enter(Pools.RequestRefreshPool(isOk => WhileOpen(() =>
            {
                _isEntering = false;
                if (isOk)
                    DoEnterGame(null);
            })));
    }

    private void DoEnterGame(LuckyPoolListItemData? playerData) => Enter(Pools.RequestPoolDetailData(playerData, reply => WhileOpen(() =>
    {
        _isEntering = false;
        if (JsonUtils.GetRequestRet(reply) != 0)
            return;
        UIManager.Open(WinID.LuckyPoolGameView, playerData);
        CloseWithoutParam();
    })));

    private void Enter(IEnumerator request)
    {
        if (_isEntering)
            return;
        _isEntering = true;
        UILoading.ShowLoading(this, request);
    }

    private void WhileOpen(Action action)
    {
        if (this.IsAlive() && IsOpened)
            action();
    }

    private void OnTabIndexChanged(int index)
    {
        if (index == (int)_curSelTabIndex)
            return;
        _curSelTabIndex = (LuckyPoolPopupListType)index;
        ShowList();
    }

    private void ShowList()
    {
        bool isFriends = _curSelTabIndex == LuckyPoolPopupListType.Friend;
        _friendListDataSource = isFriends ? Pools.Data.FriendList : Pools.Data.EnemyList;
        int count = _friendListDataSource.Count + (isFriends && Global.IsGuest ? 1 : 0);
        _friendVList.Rebuild(count);
        _noData.SetActive(count < 1);
        _noDataTipsText.Content = Language.GetText(isFriends ? "LuckyPool.NoFriend" : "LuckyPool.NoEnemy");
    }

    /// <summary>A guest's friends end with an invitation.</summary>
    private bool IsInvitation(int index) => Global.IsGuest && _curSelTabIndex == LuckyPoolPopupListType.Friend && index == _friendListDataSource.Count;

    private int GetItemPrefabIndex(int index) => IsInvitation(index) ? 1 : 0;

    private void OnRequestItemFriendList(VirtualListItem item)
    {
        if (item.gameObject.Get<LuckyPoolListItemInvite>() is { } invitation)
        {
            invitation.SetCallback(Global.IsAppStoreVerify ? null : OnInviteListItemClicked);
            return;
        }
        if (item.gameObject.Get<LuckyPoolListItem>() is not { } row || item.Index >= _friendListDataSource.Count)
            return;
        row.SetData(_friendListDataSource[item.Index]);
        row.SetCallback(EnterGame);
    }

    private static void OnInviteListItemClicked() =>
        CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, true, "8", "2", "1"), null));
}
