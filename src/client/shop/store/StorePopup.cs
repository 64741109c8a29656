/*
 * Runs the shop window: it picks a page, loads its goods, lays them out in rows and reports what
 * the player does. A change of tab reaches OnTabChanged, which sets _lastTabType and calls
 * LoadPage. The goods come from a kept list or from the purchase service, Show filters them into
 * _vListDataSource, and the list draws them by calling OnRequestItem for a row. Replies come late,
 * so they are checked against _lastTabType, the page that the player is on.
 */
namespace Snoutkin.Client;

/// <summary>The shop: a page for each kind of goods.</summary>
public sealed partial class StorePopup : UIWin
{
    private const int CellsInRow = 3;
    private const string Opened = "21", Tapped = "17", Bought = "22";

    /// <summary>What stands among the props beside the props themselves.</summary>
    public static readonly List<ProductItemType> extraList = [ProductItemType.Wanted, ProductItemType.WishTreeBall];

    private static readonly StorePopupParams DefaultParams = new(StoreTabType.Energy, false, ["4", "0", "0"]);

    [Child("Close")] private Button _btnBack = null!;
    [Child("Assets")] private StoreUserAssetNode _assetNode = null!;
    [Child("Assets/Money/Icon")] private Node _coinIcon = null!;
    [Child("Assets/Energy/Icon")] private Node _energyIcon = null!;
    [Child("Diamonds/Icon")] private Node _diamondIcon = null!;
    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/List")] private VirtualList _vlist = null!;
    [Child("Panel/Content/Loading")] private UICommonLoading _loadingGo = null!;

    [Child("Panel/Content/PayTypes/Row")] private PayTypeItemView _payTypeItemView = null!;
    [Child("Panel/Content/PayTypes/Grid")] private PayTypeItemGirdView _payTypeItemGirdView = null!;

    /// <summary>
    /// The place in this list is the index of the tab's button, so the order must match the buttons
    /// and a page has to leave both together.
    /// </summary>
    private readonly List<StoreTabType> _tabTypeList =
        [StoreTabType.SeasonBox, StoreTabType.Energy, StoreTabType.Money, StoreTabType.Prop, StoreTabType.Diamond, StoreTabType.Box];
    /// <summary>
    /// Null means not loaded yet. _exchangeList serves the energy, money and prop pages and
    /// _payList the diamond page; _vListDataSource is the filtered list that the rows count in.
    /// </summary>
    private List<ProductItemData>? _exchangeList, _payList, _vListDataSource;
    /// <summary>
    /// None has no tab, so the first page chosen differs from it and passes the check in
    /// OnTabChanged.
    /// </summary>
    private StoreTabType _lastTabType = StoreTabType.None;
    private StorePopupParams _openParams = DefaultParams;

    /// <summary>
    /// The prop page, the look of a cell and the dialog for several all rely on this one test, so a
    /// type added to extraList changes all three. Null is logged and counts as no prop.
    /// </summary>
    public static bool IsProperty(ProductItemData? itemData)
    {
        if (itemData == null)
            Debug.Log("[storepopup] itemData == null");
        return itemData != null && (itemData.ProductItemType == ProductItemType.Props || extraList.Contains(itemData.ProductItemType));
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelChangeHandler);
        // The boxes hold what they always held.
        this.Hear(EventNames.CardsBoomOffline, _ =>
        {
            if (_lastTabType == StoreTabType.Box)
                LoadPage(StoreTabType.Box);
        });
        _btnBack.OnClick += CloseWithoutParam;
        _tabGroup.onChanged = OnTabChanged;
        _loadingGo.SetDelay(0);
        // Rebuild is given only a number of rows; template and content are asked for through these
        // two, so they must be set before a page is shown.
        _vlist.GetItemPrefabIndex = TemplateAt;
        _vlist.OnRequestItem = OnRequestItem;
        var collecting = CommonAnimationHelper.Instance;
        collecting.RegisterDynamicTarget(PropertyNames.Money, _coinIcon);
        collecting.RegisterDynamicTarget(PropertyNames.Energy, _energyIcon);
        collecting.RegisterDynamicTarget(PropertyNames.Diamond, _diamondIcon);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Comes before a tab is selected, because taking out the season tab moves the others:
        // energy goes from index 1 to 0.
        RemoveSeasonTab();
        _openParams = openParams as StorePopupParams ?? DefaultParams;
        _vlist.Rebuild(0);
        // Box stands last in _tabTypeList, with or without the season tab, so its button is the
        // last one. It is only hidden, and the indexes stay as they are.
        _tabGroup.Buttons[^1].Node.SetActive(GuardCardMgr.Instance.IsGuardOpen());
        // Selecting a tab leads to ShowPayTypes, which needs the channels and the list's full
        // height, so both are read first.
        InitPayTypes();
        _tabGroup.SelectedIndex = GetTabTypeIdx(_openParams.tabType);
        PayChannelReport(Opened, "", null);
    }

    /// <summary>Season boxes are sold while a season runs.</summary>
    private void RemoveSeasonTab()
    {
        // The tab stays only if the activity is there with time left. Once it has been taken out,
        // the search gives -1 and a later opening removes nothing more.
        int at = _tabTypeList.LastIndexOf(StoreTabType.SeasonBox);
        if (at < 0 || ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard) is { LeftSecond: > 0 })
            return;
        _tabTypeList.RemoveAt(at);
        _tabGroup.RemoveButton(at);
    }

    /// <summary>
    /// A page without a tab gives -1, which becomes 0. A request for season boxes after their tab
    /// is gone thus ends on the energy page.
    /// </summary>
    private int GetTabTypeIdx(StoreTabType tabType) => Math.Max(0, _tabTypeList.IndexOf(tabType));

    private void SelectTab(StoreTabType tabType) => _tabGroup.SelectedIndex = GetTabTypeIdx(tabType);

    private void OnTabChanged(int index)
    {
        Debug.Log("OnTabChanged index: " + index);
        // The page already shown is passed over too, so choosing it again does not load it again.
        if (index < 0 || index >= _tabTypeList.Count || _tabTypeList[index] == _lastTabType)
            return;
        // The rows are emptied while _lastTabType still names the old page, since templates and
        // contents are chosen by it.
        _vlist.Rebuild(0);
        _lastTabType = _tabTypeList[index];
        _assetNode.SetMoneyVisible(_lastTabType != StoreTabType.Energy);
        _assetNode.SetEnergyVisible(_lastTabType == StoreTabType.Energy);
        ShowPayTypes(_lastTabType is StoreTabType.Diamond or StoreTabType.SeasonBox);
        LoadPage(_lastTabType);
    }

    private void LoadPage(StoreTabType tabType)
    {
        // IsCardPage looks at _lastTabType and not at tabType, so a caller must pass the page that
        // is selected, as OnTabChanged and the handler in OnAwake do.
        if (IsCardPage)
        {
            LoadCardPage(tabType);
            return;
        }
        // An empty list counts as not loaded, so a page that got no goods asks again at the next
        // visit.
        var known = tabType == StoreTabType.Diamond ? _payList : _exchangeList;
        if (known is { Count: > 0 })
        {
            Show(tabType, known);
            return;
        }
        _loadingGo.Node.SetActive(true);
        CoroutineProxy.Start(PurchaseMgr.Instance.GetService(service =>
        {
            // Without a service the page is shown empty, but nothing is kept.
            if (service == null)
                OnLoaded(tabType, []);
            else if (tabType == StoreTabType.Diamond)
                service.GetPayList((_, list) => OnLoaded(tabType, _payList = list));
            else
                service.GetExchangeList((_, list) => OnLoaded(tabType, _exchangeList = list));
        }));
    }

    /// <summary>The player may be on another page by now, or gone.</summary>
    private void OnLoaded(StoreTabType tabType, List<ProductItemData> list)
    {
        // The caller has stored the list by now, so a reply that is too late to be shown still
        // serves the next visit.
        if (!this.IsAlive() || _lastTabType != tabType)
            return;
        Show(tabType, list);
    }

    private void Show(StoreTabType tabType, List<ProductItemData> list)
    {
        _loadingGo.Node.SetActive(false);
        _vListDataSource = list.FindAll(product => product.IsShowInStore && IsOn(tabType, product) && IsOfUse(product));
        // Rounds up to whole rows: 7 products give (7 + 2) / 3 = 3 rows, 6 give 2, and none give
        // 0.
        _vlist.Rebuild((_vListDataSource.Count + CellsInRow - 1) / CellsInRow);
    }

    private static bool IsOn(StoreTabType tabType, ProductItemData product) => tabType switch
    {
        StoreTabType.Energy => product.ProductItemType == ProductItemType.Energy,
        StoreTabType.Money => product.ProductItemType == ProductItemType.Money,
        StoreTabType.Prop => IsProperty(product),
        StoreTabType.Diamond => product.ProductItemType == ProductItemType.Diamond,
        _ => false,
    };

    /// <summary>
    /// A property type that Supplies does not list is of use at any time. One that it lists is sold
    /// only while the activity named there exists and is active.
    /// </summary>
    private static bool IsOfUse(ProductItemData product) =>
        !Features.All.Supplies.TryGetValue(product.PropertyType, out string? id) || ActivityCenterMgr.Instance.GetActivityData(id) is { IsActive: true };

    private void OnRequestItem(VirtualListItem row)
    {
        if (IsCardPage)
        {
            ShowCardRow(row);
            return;
        }
        // Row 2 starts at product 6. With 7 products, places 7 and 8 lie past the end,
        // ElementAtOrDefault gives null for them, and their cells are hidden.
        int first = row.Index * CellsInRow;
        var item = row.gameObject.Get<StoreVListItem>()!;
        item.SetData(Product(first), Product(first + 1), Product(first + 2));
        // Must follow SetData, which starts the effects with the place that the cells had before;
        // this call picks the clips again for the new one.
        item.SetIndex(first);
        item.SetItemClickHandle(OnProductItemClick);

        ProductItemData? Product(int i) => _vListDataSource?.ElementAtOrDefault(i);
    }

    private void OnPayChannelChangeHandler(object? name)
    {
        _loadingGo.Node.SetActive(true);
        Debug.Log("[StorePopup] paytype: " + name);
        // The new service's list replaces _payList whatever page is shown, so the diamond page
        // finds it later. Only if that page is open is it redrawn at once.
        PurchaseMgr.Instance.GetNewPurchaseService(name)?.GetPayList((_, list) =>
        {
            _payList = list;
            if (!this.IsAlive())
                return;
            _loadingGo.Node.SetActive(false);
            if (_lastTabType == StoreTabType.Diamond)
                Show(StoreTabType.Diamond, list);
            PayChannelReport(Opened, "", null);
        });
    }

    private void PayChannelReport(string actionType, string price, ProductItemData? product)
    {
        // Read by position: a list with fewer than three entries would throw here, and already
        // when the shop opens.
        var modules = _openParams.reportParamsList;
        var data = new ReportData_UserAction(modules[0], modules[1], modules[2], actionType);
        data.SetProduct(product?.ReportProductId ?? "", 1, "");
        data.SetPurchaseInfo(price, PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(data);
    }

    protected override void OnClose()
    {
        base.OnClose();
        _openParams.closeCallback?.Invoke();
    }
}
