/*
 * Runs the bar at the top and the list that slides in from its tabs. SetAttackView and
 * SetAttackData have to come before a tab is used, because the handlers read both fields. A tab
 * change goes through OnTabGroupChanged, which rebuilds the list when needed and opens the panel;
 * the list then asks OnRequestItem for its rows, whose taps go to OnItemClick. _isInAnimat and
 * _isPanelOpen keep the panel from being opened or closed twice or in the middle of a slide.
 */
namespace Snoutkin.Client;

/// <summary>The bar with the present target, and the list of others that drops down from its tabs.</summary>
public sealed partial class AttackTargetSelectPanel : Component
{
    private const int RevengeTab = 0, FriendTab = 1;
    private const float HiddenY = 400;

    [Child("Top")] private Node _topTrans = null!;
    [Child("Top/Panel/Avatar")] private AttackTargetAvatar _targetAvatar = null!;
    [Child("Top/Panel/TabGroup")] private TabGroup _tabGroup = null!;
    [Child("Top/Panel/AvatarLoading")] private Node _avatarLoading = null!;
    [Child("Top/Panel/WantedInfo")] private Node _wantedInfo = null!;
    [Child("Top/Panel/TabGroup/Revenge")] private TabButton _revengeBtn = null!;
    [Child("List")] private Node _panelTrans = null!;
    [Child("List/Content/ScrollRect")] private VirtualList _vList = null!;
    [Child("List/BtnClose")] private Button _btnClose = null!;
    [Child("List/BindingView")] private Node _bindingView = null!;
    [Child("List/BindingView/FbBtn")] private Button _fbBtn = null!;
    private AttackData _attackData = null!;
    private UIAttackView _attackView = null!;
    private Tween? _turning;
    /// <summary>
    /// Starts at -1, for which GetDataList gives an empty list. Closing the panel does not reset
    /// it, as OnTabGroupChanged returns on -1 before storing, so it holds the last real tab.
    /// </summary>
    private int _lastIndex = -1;
    private bool _isInAnimat, _isPanelOpen;

    protected override void Awake()
    {
        // Bar and list start at the same offsets to which PlayExitAnimat and ClosePanel later move
        // them.
        _topTrans.AnchoredPosition = (0, HiddenY);
        _panelTrans.AnchoredPosition = (_panelTrans.AnchoredPosition.X, Global.CanvasSize.Y);
        _panelTrans.SetActive(false);
        _avatarLoading.SetActive(false);
        _wantedInfo.SetActive(false);
        _tabGroup.onChanged = OnTabGroupChanged;
        _btnClose.OnClick += ClosePanel;
        _vList.OnRequestItem = OnRequestItem;
        _vList.GetItemPrefabIndex = static _ => 0;
        GuideMgr.Instance.SetTarget(GuideTargetID.RevengeBtn, _revengeBtn.Node, GuideTargetType.UI);
        _fbBtn.OnClick += BindingFBHandler;
    }

    /// <summary>
    /// The rotation loops without end, so each enabling starts a new tween and OnDisable has to
    /// kill it.
    /// </summary>
    protected override void OnEnable() => _turning = _avatarLoading.RotateBy(360, 1, Ease.Linear).Loop();
    protected override void OnDisable() => _turning?.Kill();

    public void SetAttackView(UIAttackView attackView) => _attackView = attackView;

    public void SetAttackData(AttackData attackData)
    {
        _attackData = attackData;
        ShowWantedInfo(_lastIndex);
        _targetAvatar.SetAttackTargetData(attackData.CurrentTargetData);
    }

    /// <summary>The list of the first tab shows the bounty itself.</summary>
    private void ShowWantedInfo(int index) => _wantedInfo.SetActive(_attackData.WarrantRewardNum > 0 && index != RevengeTab);

    public void PlayEnterAnimat() => _topTrans.MoveYTo(0, .5f, Ease.OutSine).After(.5f);

    public void PlayExitAnimat()
    {
        ClosePanel();
        _topTrans.MoveYTo(HiddenY, .5f, Ease.InSine).After(.5f);
    }

    private void OnTabGroupChanged(int index)
    {
        ShowWantedInfo(index);
        // ClosePanel clears the selection to -1. Going on from here would rebuild an empty list
        // and open the panel again.
        if (index == -1)
            return;
        ShowBindingView(index);
        // Only the same tab on an open panel keeps its rows. A panel that was closed is rebuilt
        // even for the same tab, since its list may have changed in between.
        if (index != _lastIndex || !_isPanelOpen)
            _vList.Rebuild(GetDataList(index).Count);
        _lastIndex = index;
        OpenPanel();
        if (index == RevengeTab)
            GuideMgr.Instance.InvokeEvent(GuideEvent.AttackSelectShow);
    }

    private void OpenPanel()
    {
        if (_isInAnimat || _isPanelOpen)
            return;
        _panelTrans.SetActive(true);
        Slide(_panelTrans.MoveYTo(0, .4f, Ease.OutBack), isOpen: true);
        // The delay of .7 outlasts the slide of .4, so the guide hears of completion when the list
        // is in place. _lastIndex is already the new tab here, because OnTabGroupChanged stores it
        // before opening.
        if (_lastIndex == RevengeTab)
            Utils.DelayCall(static () => GuideMgr.Instance.InvokeEvent(GuideEvent.AttackSelectShowComplete), .7f);
    }

    public void ClosePanel()
    {
        if (_isInAnimat || !_isPanelOpen)
            return;
        // The node is switched off only at the end of the slide, or the list would vanish at once.
        // Clearing the tab there leaves none marked while the list is closed.
        Slide(_panelTrans.MoveYTo(Global.CanvasSize.Y, .4f, Ease.InSine).OnEnd(() =>
        {
            _panelTrans.SetActive(false);
            _tabGroup.SelectedIndex = -1;
        }), isOpen: false);
    }

    /// <summary>
    /// Locks the close button and both directions for the length of the move. _isPanelOpen changes
    /// only when the tween is gone, so until then it still tells the old state and _isInAnimat does
    /// the guarding.
    /// </summary>
    private void Slide(Tween move, bool isOpen)
    {
        (_isInAnimat, _btnClose.Enabled) = (true, false);
        move.OnGone(() => (_isInAnimat, _isPanelOpen, _btnClose.Enabled) = (false, isOpen, true));
    }

    private List<AttackTargetData> GetDataList(int index) => index switch
    {
        RevengeTab => _attackData.RevengeList,
        FriendTab => _attackData.FriendList,
        _ => [],
    };

    private void OnRequestItem(VirtualListItem vItem)
    {
        var list = GetDataList(_lastIndex);
        // The list can be shorter than when the rows were counted, for instance after a warrant
        // has been removed; such a row is left alone.
        if (vItem.Index >= list.Count)
            return;
        var (target, row) = (list[vItem.Index], vItem.gameObject.Get<AttackTargetListItem>()!);
        row.SetData(target, vItem.Index);
        row.SetOnClickCallback(OnItemClick);
        // Has to follow SetData, whose reset unlocks the buttons again.
        if (target == _attackData.CurrentTargetData)
            row.SetButtonEnable(false);
    }

    private void ShowBindingView(int index)
    {
        // The offer to bind an account appears only to a guest on the friend tab with no friends
        // to show. Each showing is also reported.
        bool isShown = index == FriendTab && _attackData.FriendList.Count == 0 && Global.IsGuest;
        _bindingView.SetActive(isShown);
        if (isShown)
            ActionReport("19", "2", "1");
    }

    private static void BindingFBHandler() =>
        EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(LoginType.Facebook, ["19"]));

    private static void ActionReport(string mod3, string actionType, string bindingType)
    {
        var report = new ReportData_UserAction("2", "20", mod3, actionType);
        report.SetIconId(bindingType);
        ReportHelper.ReportUserAction(report);
    }
}
