/*
 * Runs the window that lists shield skins in rows under a choice of tabs. OnAwake wires the events
 * and collects the reward slots; OnOpen then fills the window afresh, with the full list first,
 * and starts the routine of the stage bar. Tab events lead back to SortList, which rebuilds the
 * rows and replaces the list that the detail window reads when it opens. The back button and a
 * change of skin both lead to CloseWin, which plays the closing clip before the window goes.
 */
namespace Snoutkin.Client;

/// <summary>The collection of all shield skins.</summary>
public sealed partial class UIShieldSkin : UIWin
{
    /// <summary>The tabs in the order of the drop-down list.</summary>
    public enum SortType { All = 0, UnLock = 1, Normal = 2, Rare = 3 }

    private const string WIN_ANI_SHOW = "UIEnter", WIN_ANI_CLOSE = "UIClose";
    /// <summary>
    /// Seven skins make rows of 3, 3 and 1, and one empty row is added to reach four; from ten
    /// skins on nothing is added.
    /// </summary>
    private const int RowLength = 3, LeastRows = 4;

    [Child("Panel/Content/Head/Banner")] private UICdnImage _bannerCDN = null!;
    [Child("Panel/Content/Tab/Count")] private Text _allNumText = null!;
    [Child("Panel/Content/Tab/NewFlag")] private Node _newFlagAnimator = null!;
    [Child("Panel/Content/Tab/Kinds")] private DropDownListView _kinds = null!;
    [Child("Panel/Content/List")] private ScrollView _scrollRect = null!;
    [Child("Panel/Content/List/Content")] private Node _rowTransParent = null!;
    [Child("Row")] private Template _rowTemplate = null!;
    [Child("Panel/CloseButton")] private Button _backBtn = null!;
    private ClipPlayer _winAni = null!;
    private List<List<ShieldSkinItem>> _itemRowDataList = [];
    private List<ShieldSkinItem> _curShowItemsList = [];
    private bool _isClosing;

    private static ShieldSkinMgr Mgr => ShieldSkinMgr.Instance;

    /// <summary>The skins as they stand here; the detail window steps through them.</summary>
    public List<ShieldSkinItem> CurShowItemsList => _curShowItemsList;

    /// <summary>Not during a spin: the shields that it wins would fly over the window.</summary>
    public static void Show()
    {
        if (GameStateMgr.Instance.UIMainEnabled)
            UIManager.Open(WinID.UIShieldSkin);
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.DropDownListItemSelectedEvent, OnTabSelected);
        this.Hear(EventNames.OnShieldSkinChanged, OnShieldSkinChanged);
        this.Hear(EventNames.OnShieldSkinRefreshRedPoint, CheckTabRedPoint);
        _winAni = Node.GetOrAdd<ClipPlayer>();
        _backBtn.OnClick += CloseWin;
        PrepareHeader();
        HideRewards();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _isClosing = false;
        _winAni.Play(WIN_ANI_SHOW);
        SetInfo();
        SortList(SortType.All);
        _kinds.ShowFirst();
        StartRoutine(CheckShowStageInfo());
        CheckBannerCDN();
        CheckTabRedPoint(null);
    }

    private void OnTabSelected(object? data)
    {
        // The index is cast as it is, so the entries of the drop-down list have to follow the
        // values of SortType: index 2 gives Normal.
        if (data is DropDownListData tab)
            SortList((SortType)tab.index);
    }

    private void OnShieldSkinChanged(object? _) => CloseWin();

    public void CloseWin()
    {
        // The back button and the skin event can both call this while the closing clip plays; a
        // second call would start the clip and the close again.
        if (_isClosing)
            return;
        _isClosing = true;
        _winAni.PlayWithCallback(WIN_ANI_CLOSE, CloseWithoutParam);
    }

    public void SetInfo() => _allNumText.Content = StringUtils.Format("{0} /{1}", Mgr.Data.UnlockShieldNum, Mgr.Data.AllShieldNum);

    public void CheckBannerCDN()
    {
        // Without a usable address the banner keeps the picture it has.
        if (!Host.IsWebAddress(Mgr.Data.BannerCDNPath))
            return;
        _bannerCDN.LoadByRawUrl = true;
        _bannerCDN.Url = Mgr.Data.BannerCDNPath;
    }

    public void CheckTabRedPoint(object? _) => _newFlagAnimator.SetActive(Mgr.GetNewShieldSkinNum() > 0);

    public void SortList(SortType sortType)
    {
        _curShowItemsList = ShieldSkinOrder.Sort(Mgr.Data.SkinItemDataList, sortType);
        _itemRowDataList = _curShowItemsList.SplitList(RowLength);
        while (_itemRowDataList.Count < LeastRows)
            _itemRowDataList.Add([]);
        _rowTransParent.DestroyChildren(now: true);
        var rows = _itemRowDataList.ConvertAll(items =>
        {
            var row = _rowTemplate.Create<ShieldSkinItemRowUI>(_rowTransParent);
            row.SetItemRow(items, true);
            return row;
        });
        // ConvertAll has made all rows by now, so no animation starts while others are still being
        // created.
        rows.ForEach(static row => row.ShowAni());
    }
}
