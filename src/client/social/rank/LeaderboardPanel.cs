/*
 * Shows the player rankings by scope and the clan ranking in one drop-down window. A tab change
 * stores its index, turns the spinner on and asks LeaderboardMgr, which answers through OnRankData
 * or OnClanData, at once from its cache or later from the server. Those two store the list,
 * rebuild the rows and fit the list's height to the bar below. An answer can arrive after the
 * other view was chosen, so the hint for missing data is changed only by the view in front.
 */
namespace Snoutkin.Client;

/// <summary>The best players, of the world, the region or among friends, and the best clans.</summary>
public sealed class LeaderboardPanel : UIWin
{
    private const int FriendTab = 2;
    private const int PlayerRow = 0;
    private const int AddFriendRow = 1;
    private const float WithBottomBar = 80;
    private const float WithoutBottomBar = 10;

    [Child("DropDownPanel")] private CommonDropDownPanel _dropdownPanel = null!;
    [Child("DropDownPanel/Panel/Content/Players")] private Node _personalRankView = null!;
    [Child("DropDownPanel/Panel/Content/Players/Scopes")] private TabGroup _rankTabGroup = null!;
    [Child("DropDownPanel/Panel/Content/Players/List")] private VirtualList _rankVList = null!;
    [Child("DropDownPanel/Panel/Content/Players/Bottom")] private Node _bottomBG = null!;
    [Child("DropDownPanel/Panel/Content/Clans")] private Node _clanRankView = null!;
    [Child("DropDownPanel/Panel/Content/Clans/List")] private VirtualList _clanVList = null!;
    [Child("DropDownPanel/Panel/Content/Clans/Bottom")] private Node _clanBottomBG = null!;
    [Child("DropDownPanel/Panel/Content/NoDataHint")] private Node _noRankData = null!;
    [Child("DropDownPanel/Panel/Content/Spinner")] private Node _loading = null!;

    private List<LeaderboardRankData> _list = [];
    private List<LeaderboardClanData> _clanList = [];
    /// <summary>
    /// Scope among the player rankings, and the view: 0 for players, anything else for clans.
    /// OnOpen selects both again, so the window returns to where it was left.
    /// </summary>
    private int _rankTabIndex, _tabIndex;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.DelFriendEvent, OnFriendRemoved);
        _noRankData.SetActive(false);
        _loading.SetActive(false);
        _bottomBG.SetActive(false);
        _rankTabGroup.onChanged = OnScopeChanged;
        // Asked while the list is built, so _list has to be current before Rebuild.
        _rankVList.GetItemPrefabIndex = _ => IsWithoutFriends() ? AddFriendRow : PlayerRow;
        _rankVList.OnRequestItem = item =>
        {
            // The row that invites to add friends has no LeaderboardRankItem and takes no data.
            if (item.PrefabIndex == PlayerRow && item.Index < _list.Count)
                item.gameObject.Get<LeaderboardRankItem>()!.SetData(_list[item.Index]);
        };
        _rankVList.OnInited = ShowOwnRow;
        _clanVList.Fill(() => _clanList, static (LeaderboardClanRankItem row, LeaderboardClanData data) => row.SetData(data));
        _dropdownPanel.onCloseCallback = CloseWithoutParam;
        _dropdownPanel.tabGroup.onChanged = OnViewChanged;
    }

    /// <summary>
    /// Only hides the drop-down; closing the window is left to its onCloseCallback.
    /// </summary>
    public override void HandlerForBackButton() => _dropdownPanel.Hide();

    protected override void OnOpen(object? openParams)
    {
        _dropdownPanel.Show();
        _rankTabGroup.SelectedIndex = _rankTabIndex;
        _dropdownPanel.tabGroup.SelectedIndex = _tabIndex;
        base.OnOpen(openParams);
    }

    /// <summary>The ranking itself can have been lost.</summary>
    protected internal override void OnRenew()
    {
        // The hint is up when the last answer for this view was empty, which is also how a failed
        // request ends. A filled ranking is left alone.
        if (_noRankData.ActiveSelf)
            OnViewChanged(_tabIndex);
    }

    /// <summary>The player stands alone on the friends' list: it invites to add some.</summary>
    private bool IsWithoutFriends() => _tabIndex == 0 && _rankTabIndex == FriendTab
        && !_list.Exists(static row => row.BaseData.Uid != Global.UserData.Uid);

    private void OnScopeChanged(int index)
    {
        // Has to come before the request: a cached answer calls OnRankData at once, and the
        // spinner would otherwise be turned on after it and stay.
        _loading.SetActive(true);
        _rankTabIndex = index;
        LeaderboardMgr.Instance.GetRankData(index, OnRankData);
        SetBottom(_rankVList, _bottomBG);
    }

    private void OnViewChanged(int index)
    {
        _tabIndex = index;
        _personalRankView.SetActive(index == 0);
        _clanRankView.SetActive(index != 0);
        _loading.SetActive(true);
        if (index == 0)
            LeaderboardMgr.Instance.GetRankData(_rankTabIndex, OnRankData);
        else
            LeaderboardMgr.Instance.GetClanData(OnClanData);
    }

    /// <summary>Who is among the best finds himself in the middle, all others begin with the first.</summary>
    private void ShowOwnRow()
    {
        _rankVList.ForceRebuildLayout();
        var (scroll, own) = (_rankVList.scrollRect, _list.FindIndex(static row => row.BaseData.Uid == Global.UserData.Uid));
        float whole = scroll.Content!.Height, view = scroll.Node.Height;
        float above = whole * (own + .5f) / Math.Max(1, _list.Count) - view / 2;
        scroll.VerticalNormalizedPosition = own < 0 || whole <= view ? 1 : 1 - Math.Clamp(above / (whole - view), 0, 1);
    }

    private void OnRankData(List<LeaderboardRankData> list)
    {
        if (!this.IsAlive())
            return;
        _loading.SetActive(false);
        // LeaderboardMgr drops answers for a ranking no longer wanted, so selfRank belongs to this
        // list. The bar must be switched before SetBottom, which reads its state.
        _bottomBG.SetActive(LeaderboardMgr.Instance.selfRank == -1);
        _list = list;
        _rankVList.Rebuild(list.Count);
        if (_tabIndex == 0)
            _noRankData.SetActive(list.Count == 0);
        SetBottom(_rankVList, _bottomBG);
    }

    private void OnClanData(List<LeaderboardClanData> list)
    {
        if (!this.IsAlive())
            return;
        _loading.SetActive(false);
        _clanList = list;
        _clanVList.Rebuild(list.Count);
        if (_tabIndex != 0)
            _noRankData.SetActive(list.Count == 0);
        SetBottom(_clanVList, _clanBottomBG);
    }

    /// <summary>Leaves room for the bar below the list. The list's upper edge stays.</summary>
    private static void SetBottom(VirtualList list, Node bar)
    {
        // With a parent 900 high and the list at Y -100, the upper edge is at 800; the list
        // becomes 720 high with the bar and 790 without.
        float bottom = bar.ActiveSelf ? WithBottomBar : WithoutBottomBar;
        float top = list.Node.Parent!.Height + list.Node.AnchoredPosition.Y;
        list.Node.SetSize((list.Node.Width, top - bottom));
    }

    private void OnFriendRemoved(object? uid)
    {
        if (_tabIndex != 0 || _rankTabIndex != FriendTab || uid is not int friend)
            return;
        // _list can be the very list that LeaderboardMgr caches, so the removal also holds when
        // the ranking is next served from there.
        int at = _list.FindIndex(row => row.BaseData.Uid == friend);
        if (at >= 0)
            _list.RemoveAt(at);
        // Goes through the normal path again, so losing the last friend brings up the invitation
        // row.
        OnRankData(_list);
    }
}
