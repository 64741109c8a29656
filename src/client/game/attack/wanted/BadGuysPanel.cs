/*
 * Shows this week's and the overall list of bad guys in two tabs, with the player's warrant counts
 * and a menu for a tapped player. Opening, renewing or changing the tab leads to OnChangeHandler,
 * which asks BadGuysMgr for the lists; its answer picks the list by _tabIndex and rebuilds the
 * rows. The rows and the menu do not know this window: they send events, which the handlers in
 * Listeners take up.
 */
namespace Snoutkin.Client;

/// <summary>Everybody who has attacked or raided the player, this week and ever.</summary>
public sealed class BadGuysPanel : UIWin
{
    private const string Content = "DropDownPanel/Panel/Content/";

    [Child("DropDownPanel")] private CommonDropDownPanel _dropdownPanel = null!;
    [Child(Content + "Week")] private VirtualList _weeklyVlist = null!;
    [Child(Content + "Total")] private VirtualList _totalVlist = null!;
    [Child(Content + "NoDataHint")] private Node _noDataPanel = null!;
    [Child(Content + "Spinner")] private Node _loading = null!;
    [Child(Content + "Warrants/Small/Text")] private Text _warrantSmallText = null!;
    [Child(Content + "Warrants/Large/Text")] private Text _warrantLargeText = null!;
    [Child("MenuLayer")] private Button _operationMenuViewBtn = null!;
    [Child("MenuLayer/Menu")] private BadGuyOperationMenu _operationMenu = null!;
    private List<BadGuysData> _list = [];
    private int _tabIndex;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.WantedSmallChanged, OnSmallChanged),
        (EventNames.WantedLargeChanged, OnLargeChanged),
        (EventNames.ShowClanOperationMenuEvent, OnShowMenu),
        (EventNames.HideClanOperationMenuEvent, OnHideMenu),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        _dropdownPanel.tabGroup.onChanged = OnChangeHandler;
        _dropdownPanel.onCloseCallback = CloseWithoutParam;
        _weeklyVlist.OnRequestItem = _totalVlist.OnRequestItem = OnRequestItem;
        // The first values are read directly; from then on the two change events carry the new
        // counts.
        _warrantSmallText.Content = Global.UserData.WantedSmall.ValueText;
        _warrantLargeText.Content = Global.UserData.WantedLarge.ValueText;
        // The menu is a child of this button's node, so switching the layer off hides both, and a
        // tap on the layer closes the menu.
        _operationMenuViewBtn.OnClick += HideMenu;
        _operationMenuViewBtn.Node.SetActive(false);
        _noDataPanel.SetActive(false);
        _loading.SetActive(false);
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    /// <summary>
    /// Back only starts hiding the drop-down; the window itself closes through onCloseCallback, set
    /// in OnAwake.
    /// </summary>
    public override void HandlerForBackButton() => _dropdownPanel.Hide();

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _dropdownPanel.Show();
        _dropdownPanel.tabGroup.SelectedIndex = _tabIndex;
    }

    protected internal override void OnRenew() => OnChangeHandler(_tabIndex);

    private void OnChangeHandler(int tableIdx)
    {
        // Stored before the request, because the answer handler reads this field and not the tab
        // that was asked for.
        _tabIndex = tableIdx;
        _loading.SetActive(true);
        BadGuysMgr.Instance.GetBadguysList(_tabIndex, OnGetBadguysListHandler);
    }

    /// <summary>The player may have changed the tab meanwhile: what it shows now counts.</summary>
    private void OnGetBadguysListHandler(List<BadGuysData> _)
    {
        // The answer can arrive after the window has been destroyed, when its nodes must no longer
        // be touched.
        if (!this.IsAlive())
            return;
        _loading.SetActive(false);
        bool isWeek = _tabIndex == 0;
        _list = isWeek ? BadGuysMgr.Instance.weekList : BadGuysMgr.Instance.totalList;
        // At most one of the two lists is visible, and neither is when the chosen one is empty.
        _weeklyVlist.Node.SetActive(isWeek && _list.Count > 0);
        _totalVlist.Node.SetActive(!isWeek && _list.Count > 0);
        (isWeek ? _weeklyVlist : _totalVlist).Rebuild(_list.Count);
        // An empty list alone is not enough: if the first request fails, IsKnown is still false,
        // and neither a list nor the hint appears.
        _noDataPanel.SetActive(_list.Count == 0 && BadGuysMgr.Instance.IsKnown);
    }

    private void OnRequestItem(VirtualListItem vItem)
    {
        // A row asked for beyond the present list is left as it is, as the list may have been
        // replaced by a shorter one.
        if (vItem.Index < _list.Count)
            vItem.gameObject.Get<BadGuysListItem>()!.SetData(_list[vItem.Index]);
    }

    private void OnSmallChanged(object? count) => _warrantSmallText.Content = count?.ToString() ?? "";
    private void OnLargeChanged(object? count) => _warrantLargeText.Content = count?.ToString() ?? "";

    private void OnShowMenu(object? args)
    {
        if (args is not OperationMenuData data)
            return;
        var menu = _operationMenu.Node;
        _operationMenuViewBtn.Node.SetActive(true);
        // The row sent a screen position, so it is turned back into a world position and then into
        // the space of the menu's parent, in which LocalPosition is measured.
        menu.LocalPosition = menu.Parent!.WorldToLocal(Screens.ScreenToWorld(data.menuPos));
        _operationMenu.SetData(data.baseData);
    }

    private void OnHideMenu(object? _) => HideMenu();
    private void HideMenu() => _operationMenuViewBtn.Node.SetActive(false);
}
