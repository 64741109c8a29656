/*
 * Shows the mission centre as a row of tabs with one page below. OnAwake settles which tabs there
 * are, OnOpen makes their buttons and picks the first page, and SeletTab swaps pages when the tab
 * group reports a change. Pages are made when first chosen and kept in _views by tab id, so coming
 * back to one finds it as it was left. OnRenew switches the current page off and on.
 */
namespace Snoutkin.Client;

public static class UIMissionCenterPanelTabId
{
    public const string DailyCheckIn = nameof(DailyCheckIn);
    public const string InviteFriend = nameof(InviteFriend);
    public const string RecallFriend = nameof(RecallFriend);
    public const string BossFight = nameof(BossFight);
    public const string TaskView = nameof(TaskView);
}

/// <summary>The window with a tab for each thing that can be done every day.</summary>
public sealed class UIMissionCenterPanel : UIWin
{
    [Child("Panel/Content/Tabs/List/Content")] private Node _tabButtonList = null!;
    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Tab")] private Template _tabButtonPrefab = null!;
    [Child("Panel/Content/Detail")] private Node _detailNode = null!;
    [Child("Panel/Content/Bottom")] private Node _bottomGo = null!;
    [Child("CheckIn")] private Template _checkInViewPrefab = null!;
    [Child("Invite")] private Template _inviteViewPrefab = null!;
    [Child("Recall")] private Template _recallFriendsPrefab = null!;
    [FromTemplate] private Sprite? _spDaliyCheckIn, _spInviteFriend, _spRecallFriend;

    /// <summary>Without tabs the page moves to the middle.</summary>
    private const float Lift = 60;

    private readonly Dictionary<string, Node> _views = [];
    private Vec2 _placeBelowTabs;
    /// <summary>
    /// The order is shared with the buttons in the tab group: the index SeletTab gets is used
    /// directly in this list.
    /// </summary>
    private List<(TabConfig Tab, Template View)> _tabConfigList = [];
    private int _curSelectIndex;
    private Node? _curSelcetTab;

    protected override void OnAwake()
    {
        base.OnAwake();
        _tabGroup.onChanged = SeletTab;
        _tabConfigList = GetTabConfigList();
        // The place from the layout, kept before OnOpen can move the page.
        _placeBelowTabs = _detailNode.AnchoredPosition;
    }

    /// <summary>Guests have nobody outside yet.</summary>
    private List<(TabConfig Tab, Template View)> GetTabConfigList()
    {
        List<(TabConfig, Template)> tabs = [(new TabConfig(UIMissionCenterPanelTabId.DailyCheckIn, _spDaliyCheckIn), _checkInViewPrefab)];
        if (Global.IsGuest)
            return tabs;
        tabs.Add((new TabConfig(UIMissionCenterPanelTabId.InviteFriend, _spInviteFriend), _inviteViewPrefab));
        // An event that is unknown or not active gives no tab; the pattern also covers null.
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.RecallFriend) is { IsActive: true })
            tabs.Add((new TabConfig(UIMissionCenterPanelTabId.RecallFriend, _spRecallFriend), _recallFriendsPrefab));
        return tabs;
    }

    /// <param name="openParams">The id of the tab to begin with.</param>
    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _tabGroup.Node.SetActive(true);
        // OnOpen can run again on the same window, so the old buttons go before new ones are
        // added. Otherwise ButtonCount would no longer match the list.
        _tabGroup.CleanAllData();
        _curSelcetTab = null;
        _curSelectIndex = 0;
        foreach (var ((id, icon), _) in _tabConfigList)
        {
            var tab = _tabButtonPrefab.Create<UIMissionCenterTabButton>(_tabButtonList);
            _tabGroup.AddButton(tab.TabButton);
            tab.InitWithData(id, icon);
            // The button was just added, so its index is the count less one: the third tab gives
            // 2. A parameter that is null, no string, or the id of a tab not on show leaves 0, the
            // check-in.
            if (id == openParams as string)
                _curSelectIndex = _tabGroup.ButtonCount - 1;
        }
        _tabGroup.SelectedIndex = _curSelectIndex;
        bool hasTabs = _tabConfigList.Count > 1;
        _tabGroup.Node.SetActive(hasTabs);
        // Counted from the remembered place and not from the present one, so opening the window
        // again does not lift the page further.
        _detailNode.AnchoredPosition = _placeBelowTabs + (0, hasTabs ? 0 : Lift);
    }

    /// <summary>A page asks whenever it is switched on.</summary>
    protected internal override void OnRenew()
    {
        // Switching off and on runs the page's OnDisable and OnEnable. For the recall page that
        // clears the select-all tick and asks the server again.
        _curSelcetTab?.SetActive(false);
        _curSelcetTab?.SetActive(true);
    }

    private void SeletTab(int index)
    {
        if (index < 0 || index >= _tabConfigList.Count)
            return;
        var ((id, _), template) = _tabConfigList[index];
        Debug.Log(StringUtils.Format("SeletTab index={0} tabId={1}", index, id));
        // The old page goes off before the new one comes on. When both are the same page, it ends
        // switched on.
        _curSelcetTab?.SetActive(false);
        _curSelectIndex = index;
        _bottomGo.SetActive(id != UIMissionCenterPanelTabId.TaskView);
        if (!_views.TryGetValue(id, out var view))
            _views[id] = view = template.Create(_detailNode);
        view.SetActive(true);
        _curSelcetTab = view;
    }
}
